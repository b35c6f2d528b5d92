import { ApplicationRef, inject } from '@angular/core';

/**
 * Angular renders a change in the browser's next frame, which takes long on a busy device. This
 * renders earlier, so that nothing the user does meets an outdated page.
 */
export function renderAroundEvents(): void {
  const application = inject(ApplicationRef);

  // Browsers would ignore a press on a button that is still disabled, and Enter would choose what
  // was found for an earlier text.
  const capture = true; // before the event reaches the button
  addEventListener('pointerdown', () => application.tick(), { capture });
  addEventListener('keydown', ({ key }) => key === 'Enter' && application.tick(), { capture });

  // A control only receives values that differ from the last rendered one. If a change was taken
  // back before it was rendered, the control would keep it.
  for (const type of ['input', 'change', 'click', 'keyup']) {
    // In a microtask, because a script can also cause these events while Angular is rendering.
    addEventListener(type, () => queueMicrotask(() => application.tick()));
  }
}
