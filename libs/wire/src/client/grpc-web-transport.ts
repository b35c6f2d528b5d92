import type { Interceptor, Transport } from '@connectrpc/connect';
import { createGrpcWebTransport } from '@connectrpc/connect-web';
import { UNDECODED, decodeInSteps } from './decode-in-steps.ts';

/** Sends every call to the host that is current when the call starts, by default the page's own. */
export function grpcWebTransport(host: () => string, interceptor: Interceptor): Transport {
  const transport = (...interceptors: Interceptor[]) =>
    createGrpcWebTransport({
      baseUrl: host() || `https://${location.hostname}`,
      interceptors: [interceptor, ...interceptors],
      fetch: (url, init) => fetch(url, { ...init, credentials: credentialsFor(url as string) }),
    });
  return {
    unary: (method, ...call) =>
      transport(decodeInSteps(method.output)).unary(
        { ...method, output: UNDECODED as never },
        ...call,
      ),
    stream: (...call) => transport().stream(...call),
  };
}

/** Cookies go to the API host with the sign-in alone, whose answer may set them. */
function credentialsFor(url: string): RequestCredentials {
  return url.endsWith('/LoginManager/Login') ? 'include' : 'same-origin';
}
