import { Component, booleanAttribute, input, model } from '@angular/core';

/** A checkbox with its label as content, or with a name alone. */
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
  /** Some are checked, of those it stands for. */
  readonly indeterminate = input(false, { transform: booleanAttribute });
  readonly disabled = input(false, { transform: booleanAttribute });
  /** Names the checkbox where no text does. */
  readonly label = input<string>();
}
