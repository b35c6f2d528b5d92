import { Component, booleanAttribute, input, model } from '@angular/core';

/** A checkbox. Its content is the label; without content, it has only an accessible name. */
@Component({
  selector: 'sl-form-checkbox',
  template: `
    <label>
      <input
        type="checkbox"
        [checked]="checked()"
        [indeterminate]="indeterminate()"
        [disabled]="disabled()"
        [attr.aria-label]="label()"
        (change)="checked.set(!checked())"
      />
      <ng-content />
    </label>
  `,
  styleUrl: './form-checkbox-component.css',
})
export class FormCheckboxComponent {
  readonly checked = model(false);
  /** Shows that only some of the represented items are checked. */
  readonly indeterminate = input(false, { transform: booleanAttribute });
  readonly disabled = input(false, { transform: booleanAttribute });
  /** The accessible name, if there is no content. */
  readonly label = input<string>();
}
