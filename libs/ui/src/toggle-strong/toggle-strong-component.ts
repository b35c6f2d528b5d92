import { Component, booleanAttribute, input } from '@angular/core';

/** A text that turns bold without moving its neighbours. */
@Component({
  selector: 'sl-toggle-strong',
  template: '{{ value() }}',
  styles: `
    :host {
      display: inline-grid;
      justify-items: center;
    }
    /* Takes the room of the bold text at all times. */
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
