import { Component, input } from '@angular/core';

/** For password managers, which keep a password together with its address. Stands in the password's form. */
@Component({
  selector: 'sl-known-email',
  template: `
    <input
      class="visually-hidden"
      type="email"
      name="email"
      autocomplete="username"
      tabindex="-1"
      aria-hidden="true"
      [value]="email()"
    />
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class KnownEmailComponent {
  readonly email = input.required<string>();
}
