import { DOCUMENT, DestroyRef, inject } from '@angular/core';

/**
 * Stops the second press of a double click when the first one has opened or closed a layer: it would press
 * whatever has come to lie under the pointer.
 */
export function ignoreDoublePress(): void {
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
}
