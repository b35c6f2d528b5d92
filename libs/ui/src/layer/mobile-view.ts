import { BreakpointObserver } from '@angular/cdk/layout';
import { type Signal, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { map } from 'rxjs';

/** Phones and upright tablets: choices open as sheets, with rows for thumbs, and tables become cards. */
export const MOBILE_VIEW = '(width < 960px)';

/** It changes when a tablet is turned. */
export function injectIsMobileView(): Signal<boolean> {
  const states = inject(BreakpointObserver).observe(MOBILE_VIEW);
  return toSignal(states.pipe(map(({ matches }) => matches)), { requireSync: true });
}
