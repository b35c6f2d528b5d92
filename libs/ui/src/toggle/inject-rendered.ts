import { ApplicationRef, afterNextRender, inject } from '@angular/core';

/**
 * Returns a function that resolves once the present state is on the screen, also after the calling
 * component has been destroyed. `whenStable` would wait for every list that the application loads.
 */
export function injectRendered(): () => Promise<void> {
  const { injector } = inject(ApplicationRef);
  const nextRender = () =>
    new Promise<void>(resolve => afterNextRender(() => resolve(), { injector }));
  return async () => {
    await nextRender();
    // Report tables show a change of their rows one render later.
    await nextRender();
  };
}
