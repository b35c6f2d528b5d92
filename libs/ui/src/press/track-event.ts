import { InjectionToken } from '@angular/core';

/** Tells analytics that the control with this ID was used. The app sets it; alone, the kit tells nobody. */
export const TRACK_EVENT = new InjectionToken<(id: string) => void>('TRACK_EVENT', {
  factory: () => () => undefined,
});
