import { ApplicationRef, afterNextRender, inject } from '@angular/core';

/**
 * Returns a function that resolves after the next render, also once the calling component has been
 * destroyed. `whenStable` would wait for every list that the application is loading.
 */
export function injectNextRender(): () => Promise<void> {
  const { injector } = inject(ApplicationRef);
  return () => new Promise(resolve => afterNextRender(() => resolve(), { injector }));
}
