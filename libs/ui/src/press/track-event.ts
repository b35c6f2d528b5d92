import { InjectionToken } from '@angular/core';

/**
 * Reports to analytics that the control with this ID was used. The application provides it; by
 * default nothing is reported.
 */
export const TRACK_EVENT = new InjectionToken<(id: string) => void>('TRACK_EVENT', {
  factory: () => () => undefined,
});
