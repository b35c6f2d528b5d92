import type { Interceptor, Transport } from '@connectrpc/connect';
import { createGrpcWebTransport } from '@connectrpc/connect-web';

/** Sends every call to the host that is current when the call starts, by default the page's own. */
export function grpcWebTransport(host: () => string, interceptor: Interceptor): Transport {
  const transport = () =>
    createGrpcWebTransport({
      baseUrl: host() || `https://${location.hostname}`,
      interceptors: [interceptor],
      fetch: (url, init) => fetch(url, { ...init, credentials: credentialsFor(url as string) }),
    });
  return {
    unary: (...call) => transport().unary(...call),
    stream: (...call) => transport().stream(...call),
  };
}

/** Cookies go to the API host with the sign-in alone, whose answer may set them. */
function credentialsFor(url: string): RequestCredentials {
  return url.endsWith('/LoginManager/Login') ? 'include' : 'same-origin';
}
