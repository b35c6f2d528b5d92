import type { Provider } from '@angular/core';
import type { Transport } from '@connectrpc/connect';
import { injectWhenNeeded } from '#platform/load/inject-when-needed.ts';
import { GRPC_TRANSPORT } from '#wire/transport/grpc-transport.ts';

/**
 * The transport of every call to the backend. The first call loads its code, so the first page
 * doesn't need it.
 */
export function provideGrpcTransport(): Provider {
  return {
    provide: GRPC_TRANSPORT,
    useFactory: (): Transport => {
      const transport = injectWhenNeeded(
        async () => (await import('./backend-transport.ts')).BACKEND_TRANSPORT,
      );
      return {
        unary: async (...call) => (await transport()).unary(...call),
        stream: async (...call) => (await transport()).stream(...call),
      };
    },
  };
}
