import { BreakpointObserver } from '@angular/cdk/layout';
import { type Signal, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { map } from 'rxjs';

/** Whether the screen is too narrow for a table and its toolbar. */
export function injectIsMobileView(): Signal<boolean> {
  const states = inject(BreakpointObserver).observe('(width < 960px)');
  return toSignal(states.pipe(map(({ matches }) => matches)), { requireSync: true });
}
