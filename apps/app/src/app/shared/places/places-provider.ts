import { type Provider, inject } from '@angular/core';
import { HostedPlaces } from '#platform/places/hosted-places.ts';
import { LocalPlaces } from '#platform/places/local-places.ts';
import { Places } from '#platform/places/places.ts';
import { ENVIRONMENT_CONFIG } from '#app/core/config/environment-config.ts';

export const PLACES_PROVIDER: Provider = {
  provide: Places,
  useFactory: () => {
    const project = inject(ENVIRONMENT_CONFIG).firebaseConfig;
    return project ? new HostedPlaces(project) : new LocalPlaces();
  },
};
