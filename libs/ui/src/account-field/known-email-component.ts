import { Component, input } from '@angular/core';

/**
 * A hidden field with the address that belongs to a password, for password managers. Put it into
 * the password's form.
 */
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
