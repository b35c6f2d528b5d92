import type { Interceptor, Transport } from '@connectrpc/connect';
import { createGrpcWebTransport } from '@connectrpc/connect-web';
import { UNDECODED, decodeInSteps } from './decode-in-steps.ts';
import { ENCODED, encodeInSteps } from './encode-in-steps.ts';

/** Sends every call to the host that is current when the call starts, by default the page's own. */
export function grpcWebTransport(host: () => string, interceptor: Interceptor): Transport {
  const transport = (send: typeof fetch, ...interceptors: Interceptor[]) =>
    createGrpcWebTransport({
      baseUrl: host() || `https://${location.hostname}`,
      interceptors: [interceptor, ...interceptors],
      fetch: (url, init) => send(url, { ...init, credentials: credentialsFor(url as string) }),
    });
  return {
    async unary(method, signal, timeoutMs, header, input, contextValues) {
      const sender = transport(fetchWhole, decodeInSteps(method.output));
      const steps = { ...method, input: ENCODED, output: UNDECODED } as never;
      const request = await encodeInSteps(method.input, input, signal);
      return sender.unary(steps, signal, timeoutMs, header, request as never, contextValues);
    },
    async stream(method, signal, timeoutMs, header, input, contextValues) {
      const sender = transport(fetch);
      const steps = { ...method, input: ENCODED } as never;
      async function* requests() {
        for await (const request of input) yield encodeInSteps(method.input, request, signal);
      }
      return sender.stream(steps, signal, timeoutMs, header, requests() as never, contextValues);
    },
  };
}

/** Waits for all of the answer: a long one would be read piece by piece, all in one task. */
async function fetchWhole(...request: Parameters<typeof fetch>): Promise<Response> {
  const response = await fetch(...request);
  const bytes = new Uint8Array(await response.arrayBuffer());
  // A response made of the bytes themselves would copy them once more.
  const body = new ReadableStream({
    start(stream) {
      stream.enqueue(bytes);
      stream.close();
    },
  });
  return new Response(body, response);
}

/** Cookies go to the API host with the sign-in alone, whose answer may set them. */
function credentialsFor(url: string): RequestCredentials {
  return url.endsWith('/LoginManager/Login') ? 'include' : 'same-origin';
}
