/*
 * Checks an address in two stages. The local rules in `findError` run at once, and only if they
 * find nothing does the base class consult `needsCheck` and, after a pause in typing, `ask`. Both
 * stages can end in `emailTaken`, so the user sees the same message for a local and a remote
 * duplicate.
 */
import { Component, Injector, inject, input } from '@angular/core';
import { isEmail } from '#domain/email/is-email.ts';
import { FormFieldComponent } from '../form/form-field-component.ts';
import { TextControlDirective } from '../form/text-control-directive.ts';
import { AccountChecks } from '../source/account-checks.ts';
import { AccountFieldBase } from './account-field-base.ts';
import { EmailTexts } from './account-field-texts.ts';
import { InlineEditActionsComponent } from './inline-edit-actions-component.ts';

const MAX_LENGTH = 50;

/** A field for an e-mail address. It can check that no other account uses the address. */
@Component({
  selector: 'sl-email',
  imports: [FormFieldComponent, InlineEditActionsComponent, TextControlDirective],
  template: `
    <sl-form-field [field]="this">
      <input
        type="email"
        [slTextControl]="this"
        [attr.name]="name()"
        [attr.autocomplete]="autocomplete() ?? 'email'"
      />
      <sl-inline-edit-actions [field]="this" />
    </sl-form-field>
  `,
})
export class SlEmailComponent extends AccountFieldBase {
  /**
   * `AccountChecks` is looked up when a check is due, so a field that never checks doesn't request
   * it.
   */
  private readonly injector = inject(Injector);

  readonly label = input<string>(EmailTexts.LABEL);
  override readonly hint = input<string>(EmailTexts.HINT);
  /**
   * Whether the address must be unused in every region. Pass addresses to accept them without a
   * check.
   */
  readonly slUniqueEmail = input<boolean | string | readonly string[]>(false);
  /** Addresses that the same form uses elsewhere. */
  readonly slUniqueEmailOptions = input<{ readonly locallyUsedEmails?: readonly string[] }>({});

  protected override readonly errorTexts = EmailTexts.ERRORS;

  protected override findError(text: string): string | undefined {
    // The length comes first, so an address that is both too long and malformed gets the message
    // about its length.
    if (text.length > MAX_LENGTH) return 'maxlength';
    if (text && !isEmail(text)) return 'email';
    const isUsedHere = this.slUniqueEmailOptions().locallyUsedEmails?.includes(text);
    // The local list counts only for an address that needs a check. One that was accepted in
    // advance passes even if it is on the list.
    return this.needsCheck(text) && isUsedHere ? 'emailTaken' : undefined;
  }

  protected override readonly needsCheck = (text: string): boolean => {
    const unique = this.slUniqueEmail();
    // With `true`, each address needs a check, and with `false` none does. Given one address or a
    // list, which `flat` turns into the same shape, the others need a check. An empty list accepts
    // nothing in advance.
    return unique === true || (!!unique && ![unique].flat().includes(text));
  };

  protected override readonly ask = async (text: string): Promise<string | undefined> => {
    // A rejection goes on to the base class, which reports it and lets the text pass.
    const isUnique = await this.injector.get(AccountChecks).isEmailUnique(text);
    return isUnique ? undefined : 'emailTaken';
  };
}
