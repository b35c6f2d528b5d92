import { ApplicationRef, inject } from '@angular/core';

/**
 * Angular renders a change in the browser's next frame, which takes long on a busy device. This
 * renders earlier, so that nothing the user does meets an outdated page. Typed letters still wait for
 * the frame: with a long list to render for each of them, typing would stop for seconds.
 */
export function renderAroundEvents(): void {
  const application = inject(ApplicationRef);
  const endsTyping = ({ key }: KeyboardEvent) => key === 'Enter' || key === 'Tab';

  // Browsers would ignore a press on a button that is still disabled, the Tab key would skip it, and
  // Enter would choose what was found for an earlier text.
  const capture = true; // before the event reaches the button
  addEventListener('pointerdown', () => application.tick(), { capture });
  addEventListener('keydown', event => endsTyping(event) && application.tick(), { capture });

  // A control only receives values that differ from the last rendered one. If a change was taken
  // back before it was rendered, the control would keep it.
  // In a microtask, because a script can also cause these events while Angular is rendering.
  const renderNext = () => queueMicrotask(() => application.tick());
  addEventListener('change', renderNext);
  addEventListener('click', renderNext);
  addEventListener('keyup', event => endsTyping(event) && renderNext());
}
