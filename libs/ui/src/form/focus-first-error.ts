import { type Injector, afterNextRender } from '@angular/core';

/**
 * Waits until the errors are shown and focuses the first one, even in a closed panel. An error that
 * belongs to no single field gets the focus if its element has a `tabindex` and `data-error`.
 */
export function focusFirstError(form: Element, injector: Injector): void {
  const focus = () => {
    const first = form.querySelector<HTMLElement>('[aria-invalid=true], [data-error]');
    const panel = first?.closest('details');
    if (panel) panel.open = true;
    first?.focus({ preventScroll: true });
    // The message stands below the field. Focusing the field alone might leave it out of view.
    first?.scrollIntoView({ block: 'center' });
  };
  afterNextRender(focus, { injector });
}
