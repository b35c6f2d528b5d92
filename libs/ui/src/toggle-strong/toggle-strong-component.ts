/*
 * Shows `value` in an inline grid above an invisible bold copy of itself, taken from `data-value`.
 * The copy has no height but widens the column, so switching `strong` leaves the width unchanged.
 */
import { Component, booleanAttribute, input } from '@angular/core';

/** A text that can become bold without moving the content beside it. */
@Component({
  selector: 'sl-toggle-strong',
  template: '{{ value() }}',
  styles: `
    :host {
      display: inline-grid;
      justify-items: center;
    }
    /* Always reserves the width of the bold text. */
    :host::after {
      content: attr(data-value) / '';
      height: 0;
      overflow: hidden;
      visibility: hidden;
      font-weight: 700;
    }
    :host(.strong) {
      font-weight: 700;
    }
  `,
  host: { '[class.strong]': 'strong()', '[attr.data-value]': 'value()' },
})
export class ToggleStrongComponent {
  readonly strong = input(false, { transform: booleanAttribute });
  readonly value = input('');
}
