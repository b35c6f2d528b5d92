import { type Injector, afterNextRender } from '@angular/core';

/**
 * Once the errors show, leads the user to the first one, also in a closed panel. An error that belongs to
 * no single field takes the focus if it has a `tabindex` and `data-error`.
 */
export function focusFirstError(form: Element, injector: Injector): void {
  const focus = () => {
    const first = form.querySelector<HTMLElement>('[aria-invalid=true], [data-error]');
    const panel = first?.closest('details');
    if (panel) panel.open = true;
    first?.focus({ preventScroll: true });
    // The message stands below the field, where the focus alone would leave it out of view.
    first?.scrollIntoView({ block: 'center' });
  };
  afterNextRender(focus, { injector });
}
