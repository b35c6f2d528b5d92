/*
 * Collects the current password and, twice, the new one, and sends them through
 * `MyAccountService`. One signal, `value`, holds all three; the form writes to it, and the
 * mismatch, the refusal and the protection against leaving are derived from it. A submission
 * passes through `submit` for the form's own rules, then through the call runner for failures, and
 * ends either with a refusal at the current password or with an empty form and a success message.
 */
import { Component, computed, inject, linkedSignal, signal } from '@angular/core';
import { FormField, form, required, submit } from '@angular/forms/signals';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { KnownEmailComponent } from '#ui/account-field/known-email-component.ts';
import { PasswordInputComponent } from '#ui/account-field/password-input-component.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { protectChanges } from '#ui/leave/protect-changes.ts';
import { MyAccountMessages, PASSWORD_REQUIREMENTS } from './my-account-messages.ts';
import { MyAccountService } from './my-account-service.ts';

/**
 * Serves both as the initial value and as what a successful change resets the form to.
 */
const EMPTY = { currentPassword: '', newPassword: '', confirmPassword: '' };

/** Changes the signed-in person's password. */
@Component({
  selector: 'sl-password-form',
  imports: [FormField, KnownEmailComponent, PasswordInputComponent, SlBtnComponent],
  template: `
    <form novalidate (submit)="$event.preventDefault(); updatePassword()">
      <sl-known-email [email]="email()" />
      <sl-password
        hint=""
        [validation]="false"
        [placeholder]="messages.CURRENT_PASSWORD_LABEL"
        [externalError]="refusal()"
        [formField]="passwordForm.currentPassword"
      />
      <div>
        {{ requirements.HEADER }}
        <ul>
          @for (line of requirements.LINES; track line) {
            <li>{{ line }}</li>
          }
        </ul>
      </div>
      <sl-password
        hint=""
        [placeholder]="messages.NEW_PASSWORD_LABEL"
        [formField]="passwordForm.newPassword"
      />
      <sl-password
        hint=""
        [placeholder]="messages.CONFIRM_PASSWORD_LABEL"
        [externalError]="
          isMismatch() && passwordForm.confirmPassword().touched()
            ? messages.PASSWORD_MISMATCH
            : undefined
        "
        [formField]="passwordForm.confirmPassword"
      />
      <sl-btn
        attrType="submit"
        [canGrow]="false"
        [disabled]="passwordForm().invalid() || isMismatch()"
        [loading]="calls.isRunning()"
      >
        {{ messages.UPDATE_PASSWORD }}
      </sl-btn>
    </form>
  `,
  styles: `
    form {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 1rem;
      max-width: 26rem;
    }
    div {
      font: var(--sl-type-body-sm);
      color: var(--sl-text-muted);
    }
    ul {
      margin: 0.25rem 0 0;
      padding-left: 1.25rem;
    }
  `,
})
export class PasswordFormComponent {
  private readonly service = inject(MyAccountService);
  private readonly snackBar = inject(SystemAlertSnackBarService);

  protected readonly calls = injectCallRunner();
  /**
   * May refer to `person` although that field is initialized further down, since a computed signal
   * runs only when it is first read.
   */
  protected readonly email = computed(() => this.person()?.email ?? '');
  protected readonly messages = MyAccountMessages;
  protected readonly requirements = PASSWORD_REQUIREMENTS;

  private readonly person = inject(AuthInfoService).authPerson;
  private readonly value = signal(EMPTY);
  /**
   * These rules only demand that the fields are filled in. Whether the new passwords agree is left
   * to `isMismatch`, so the button and `updatePassword` have to check both.
   */
  protected readonly passwordForm = form(this.value, path => {
    required(path.currentPassword);
    required(path.newPassword);
    required(path.confirmPassword);
  });
  /**
   * An empty confirmation is no mismatch, because `required` already covers it. With the new
   * password "abc1", the confirmation "" gives false, "abc" true and "abc1" false.
   */
  protected readonly isMismatch = computed(() => {
    const { confirmPassword, newPassword } = this.value();
    return !!confirmPassword && confirmPassword !== newPassword;
  });
  /** The backend's refusal. It disappears when one of the passwords changes. */
  protected readonly refusal = linkedSignal<unknown, string | undefined>({
    source: this.value,
    // Runs whenever `value` changes and so drops the text that `updatePassword` has set.
    computation: () => undefined,
  });

  constructor() {
    // The browser may have filled in the current password.
    protectChanges(() => !!(this.value().newPassword || this.value().confirmPassword));
  }

  protected async updatePassword(): Promise<void> {
    // `submit` wouldn't stop here, as it knows only the rules of the form.
    if (this.isMismatch()) return;
    const save = async () => {
      const { currentPassword, newPassword } = this.value();
      const refusal = await this.service.updatePassword(currentPassword, newPassword);
      // A refusal is an answer and not an exception: returning normally keeps the runner from
      // reporting `PASSWORD_ERROR`, and the typed passwords stay for another attempt.
      if (refusal) {
        this.refusal.set(refusal);
        return;
      }
      // Also forgets which fields were touched, so the emptied form starts without complaints.
      // With both new passwords empty, leaving the page needs no question any more.
      this.passwordForm().reset(EMPTY);
      this.snackBar.success(MyAccountMessages.PASSWORD_UPDATED);
    };
    await submit(this.passwordForm, async () => {
      await this.calls.run(save, { failed: MyAccountMessages.PASSWORD_ERROR, retry: false });
    });
  }
}
