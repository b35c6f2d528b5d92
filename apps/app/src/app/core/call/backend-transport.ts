import { InjectionToken, inject } from '@angular/core';
import type { Transport } from '@connectrpc/connect';
import { firstValueFrom } from 'rxjs';
import { Identity } from '#platform/identity/identity.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { StreamManager } from '#ui/stream-manager/stream-manager.ts';
import { grpcWebTransport } from '#wire/client/grpc-web-transport.ts';
import { confirmWrites } from '#wire/lost-answer/confirm-writes.ts';
import { AppCountryService } from '#app/core/config/app-country-service.ts';
import { metadataInterceptor } from './metadata-interceptor.ts';

export const BACKEND_TRANSPORT = new InjectionToken('BACKEND_TRANSPORT', {
  factory: (): Transport => {
    const { apiUrl } = inject(AppCountryService);
    const failures = inject(FailureService);
    const { claims$ } = inject(Identity);
    const streams = inject(StreamManager);
    const transport = confirmWrites(grpcWebTransport(apiUrl, metadataInterceptor()), {
      caller: async () => (await firstValueFrom(claims$))?.person.personHash ?? '',
      reload: () => streams.restartAllStreams().catch(failures.report),
    });
    return {
      stream: (...call) => transport.stream(...call),
      async unary(method, ...call) {
        const earlierFailure = failures.messageAbout(String(method));
        const response = await transport.unary(method, ...call);
        // The success of one upload, or of one activity's list, says nothing about another, which has
        // failed.
        const isOneOfMany =
          method.parent.name === 'AssetCrud' || method.localName === 'getRegisteredPeople';
        if (!isOneOfMany) earlierFailure?.dismiss();
        return response;
      },
    };
  },
});
