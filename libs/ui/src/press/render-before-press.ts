import { ApplicationRef, inject } from '@angular/core';

/**
 * Browsers ignore a press on a disabled button, and Enter in a form whose button is disabled. On a busy
 * device, people press before the page shows that what they have typed enables the button, so this
 * renders first.
 */
export function renderBeforePress(): void {
  const application = inject(ApplicationRef);
  const capture = true; // before the event reaches the button
  addEventListener('pointerdown', () => application.tick(), { capture });
  addEventListener('keydown', ({ key }) => key === 'Enter' && application.tick(), { capture });
}
