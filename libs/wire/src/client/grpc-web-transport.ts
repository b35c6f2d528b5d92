import { EmptySchema } from '@bufbuild/protobuf/wkt';
import type { Interceptor, Transport } from '@connectrpc/connect';
import { createGrpcWebTransport } from '@connectrpc/connect-web';
import { decodeInSteps } from './decode-in-steps.ts';
import { encodeInSteps } from './encode-in-steps.ts';
import { takeMessage } from './envelope.ts';

/** How long a call may take, in milliseconds. */
const TIME_LIMIT = 60_000;
/** Calls that have no time limit, because they send or return files. */
const UNLIMITED = ['uploadChunk', 'getPeopleFromFile', 'bulkIdImageUpload'];
/**
 * A gateway answers with these when it got no answer from the backend, or when the connection to it
 * broke off. The backend may have carried out the call.
 */
const NO_ANSWER = [502, 503, 504];
/** As HTML pages of a gateway, these mean that the call was not carried out. */
const REFUSED = [404, 413, 429, 503];

/**
 * Sends every call to the host that is current when the call starts, by default that of the page.
 * Connect only handles empty messages. The real ones are encoded and decoded here, in steps.
 */
export function grpcWebTransport(
  host: () => string,
  interceptor: Interceptor,
  timeLimit = TIME_LIMIT,
): Transport {
  const transport = (send: typeof fetch, ...interceptors: Interceptor[]) =>
    createGrpcWebTransport({
      baseUrl: host() || `https://${location.hostname}`,
      interceptors: [interceptor, ...interceptors],
      fetch: (url, init) => send(url, { ...init, credentials: credentialsFor(url as string) }),
    });
  return {
    async unary(method, signal, timeoutMs, header, input, contextValues) {
      const body = await encodeInSteps(method.input, input, signal);
      let answer = new Uint8Array();
      // Waits for the whole answer. Otherwise the pieces of a long answer would all be processed in
      // one task.
      const fetchWhole: typeof fetch = async (url, init) => {
        const limit = new AbortController();
        const giveUp = () => limit.abort(new TypeError('There was no answer in time'));
        const timer = UNLIMITED.includes(method.localName)
          ? undefined
          : setTimeout(giveUp, timeLimit);
        // By hand, because Safari has `AbortSignal.any` only since 17.4.
        const canceled = init!.signal!;
        const cancel = () => limit.abort(canceled.reason);
        canceled.addEventListener('abort', cancel);
        if (canceled.aborted) cancel();
        try {
          const response = await fetchAnswer(url, { ...init, body, signal: limit.signal });
          const { message, rest } = takeMessage(new Uint8Array(await response.arrayBuffer()));
          answer = message;
          return new Response(rest, response);
        } finally {
          clearTimeout(timer);
        }
      };
      const sender = transport(
        fetchWhole,
        decodeInSteps(method.output, () => answer),
      );
      const emptied = { ...method, input: EmptySchema, output: EmptySchema } as never;
      return sender.unary(emptied, signal, timeoutMs, header, {} as never, contextValues);
    },
    async stream(method, signal, timeoutMs, header, input, contextValues) {
      let body = new Uint8Array();
      const sender = transport((url, init) => fetchAnswer(url, { ...init, body }));
      const emptied = { ...method, input: EmptySchema } as never;
      async function* requests() {
        for await (const request of input) {
          body = await encodeInSteps(method.input, request, signal);
          yield {};
        }
      }
      return sender.stream(emptied, signal, timeoutMs, header, requests() as never, contextValues);
    },
  };
}

/** Treats the answer of a gateway, or the block page of a school's filter, as a lost connection. */
const fetchAnswer: typeof fetch = async (url, init) => {
  const response = await fetch(url, init);
  const { headers, status } = response;
  const isPage = /^text\/html/i.test(headers.get('content-type') ?? '');
  if (isPage ? !REFUSED.includes(status) : NO_ANSWER.includes(status))
    throw new TypeError('The backend did not answer');
  return response;
};

/** Only the sign-in sends cookies to the API host, since its answer may set some. */
function credentialsFor(url: string): RequestCredentials {
  return url.endsWith('/LoginManager/Login') ? 'include' : 'same-origin';
}
