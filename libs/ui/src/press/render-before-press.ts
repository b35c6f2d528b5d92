import { ApplicationRef, inject } from '@angular/core';

/**
 * On a busy device, people press before the page has followed what they typed. Browsers would ignore a
 * press on a button that is still disabled, and Enter would choose what was found for an earlier text.
 * So this renders first.
 */
export function renderBeforePress(): void {
  const application = inject(ApplicationRef);
  const capture = true; // before the event reaches the button
  addEventListener('pointerdown', () => application.tick(), { capture });
  addEventListener('keydown', ({ key }) => key === 'Enter' && application.tick(), { capture });
}
