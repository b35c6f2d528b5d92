import { InjectionToken, inject } from '@angular/core';
import { grpcWebTransport } from '#wire/client/grpc-web-transport.ts';
import { AppCountryService } from '#app/core/config/app-country-service.ts';
import { metadataInterceptor } from './metadata-interceptor.ts';

export const BACKEND_TRANSPORT = new InjectionToken('BACKEND_TRANSPORT', {
  factory: () => {
    const { apiUrl } = inject(AppCountryService);
    return grpcWebTransport(apiUrl, metadataInterceptor());
  },
});
