import { type Provider, inject } from '@angular/core';
import { HostedPlaces, LocalPlaces, Places } from '#platform/places';
import { ENVIRONMENT_CONFIG } from '#app/core/config';

export const PLACES_PROVIDER: Provider = {
  provide: Places,
  useFactory: () => {
    const project = inject(ENVIRONMENT_CONFIG).firebaseConfig;
    return project ? new HostedPlaces(project) : new LocalPlaces();
  },
};
