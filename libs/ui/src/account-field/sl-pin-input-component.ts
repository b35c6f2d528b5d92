import { Component, Injector, computed, inject, input } from '@angular/core';
import { FormFieldComponent } from '../form/form-field-component.ts';
import { TextControlDirective } from '../form/text-control-directive.ts';
import { AccountChecks } from '../source/account-checks.ts';
import { AccountFieldBase } from './account-field-base.ts';
import { PinTexts } from './account-field-texts.ts';
import { InlineEditActionsComponent } from './inline-edit-actions-component.ts';

/** The backend stores PINs as signed 32-bit integers. */
const MAX_PIN = 2147483647;

/** A field for a numeric PIN. It can check that nobody else in the school has the PIN. */
@Component({
  selector: 'sl-pin',
  imports: [FormFieldComponent, InlineEditActionsComponent, TextControlDirective],
  template: `
    <sl-form-field [field]="this">
      <input
        inputmode="numeric"
        autocomplete="off"
        [slTextControl]="this"
        [attr.name]="name()"
        [placeholder]="label() ? '' : placeholder()"
      />
      <sl-inline-edit-actions [field]="this" />
    </sl-form-field>
  `,
})
export class SlPinInputComponent extends AccountFieldBase {
  private readonly injector = inject(Injector);

  readonly label = computed(() => this.placeholder() || PinTexts.LABEL);
  override readonly hint = input<string>(PinTexts.HINT);
  /** Whether the PIN must be unused. Pass a PIN to accept it without a check. */
  readonly unique = input<boolean | string>(false);
  /** The kind of an error that the caller has found, such as "incorrect". */
  readonly error = input('');

  protected override readonly errorTexts: Readonly<Record<string, string>> = PinTexts.ERRORS;
  protected override readonly callerError = computed(() => this.errorTexts[this.error()]);

  protected override findError(text: string): string | undefined {
    if (!/^\d*$/.test(text)) return 'pattern';
    return Number(text) > MAX_PIN ? 'max' : undefined;
  }

  protected override readonly needsCheck = (text: string): boolean =>
    this.unique() !== false && this.unique() !== text;

  protected override readonly ask = async (text: string): Promise<string | undefined> => {
    const isUnique = await this.injector.get(AccountChecks).isPinUnique(Number(text));
    return isUnique ? undefined : 'pinTaken';
  };
}
