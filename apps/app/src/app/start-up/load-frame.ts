import { inject } from '@angular/core';
import { take } from 'rxjs';
import { Identity } from '#platform/identity/identity.ts';

export const loadFrame = () => import('../shell/layout/layout-component.ts');

/** Fetches the frame's code while a stored session is being restored, before the router asks for it. */
export function prefetchFrame(): void {
  inject(Identity)
    .claims$.pipe(take(1))
    .subscribe(claims => {
      // The router loads it again and reports a failure.
      if (claims) loadFrame().catch(() => undefined);
    });
}
