import { ApplicationRef, inject } from '@angular/core';

/**
 * Renders at the end of each event that can change something. Angular would wait for the browser's
 * next frame, which takes long on a busy device. Until then, users would press buttons that are
 * out of date, and a control would keep a value that its owner has taken back: it is only told
 * about values that differ from the last rendered one.
 */
export function renderAfterEvents(): void {
  const application = inject(ApplicationRef);
  for (const type of ['input', 'change', 'click', 'keyup']) {
    // In a microtask, because a script can also cause these events while Angular is rendering.
    addEventListener(type, () => queueMicrotask(() => application.tick()));
  }
}
