import { DOCUMENT, DestroyRef, inject } from '@angular/core';

/**
 * Ignores the second press of a double click if the first one has opened or closed a layer. It
 * would press whatever now lies under the pointer. Returns a function that tells whether the last
 * press was on a layer that has closed since.
 */
export function ignoreDoublePress(): () => boolean {
  const document = inject(DOCUMENT);
  let pressed: Element | null = null;
  const check = (event: MouseEvent) => {
    const layer = (event.target as Element).closest('.cdk-overlay-container > *');
    if (event.detail > 1 && layer !== pressed) {
      event.preventDefault();
      event.stopImmediatePropagation();
    } else {
      pressed = layer;
    }
  };
  document.addEventListener('click', check, true);
  inject(DestroyRef).onDestroy(() => document.removeEventListener('click', check, true));
  return () => !!pressed && !pressed.isConnected;
}
