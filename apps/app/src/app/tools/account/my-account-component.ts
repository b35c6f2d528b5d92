/*
 * Shows the signed-in person and lets them change their photo, their password or, if their role
 * allows it, delete the account. The photo and the deletion follow the same path: a button opens a
 * dialog, a dismissed dialog ends the matter, and otherwise a service call goes through a call
 * runner that also tells the button when to show progress. The password is left entirely to
 * `PasswordFormComponent`. Both dialogs stay outside the runners, so a button shows progress only
 * while something is being saved.
 */
import { Component, computed, inject } from '@angular/core';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { HasPermissionPipe } from '#app/session/has-permission-pipe.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { SlPersonAvatarComponent } from '#app/session/person-avatar/sl-person-avatar-component.ts';
import { injectPhotoUploader } from '#app/shared/student-id-image/inject-photo-uploader.ts';
import { SettingGroupComponent } from '#app/shared/sorla/components/setting-group-component.ts';
import { StudentIdService } from '#app/tools/student-id/student-id-service.ts';
import { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import { LAST_SUPERADMIN_REFUSAL, mayDeleteOwnAccount } from '#domain/role-policy/role-policy.ts';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { SystemAlertModalType } from '#ui/alert-modal/system-alert-modal-data.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { unlessTooLate } from '#ui/failure/failure-reason.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { MyAccountMessages as Messages } from './my-account-messages.ts';
import { MyAccountService } from './my-account-service.ts';
import { PasswordFormComponent } from './password-form-component.ts';

/** Lets the signed-in person change their photo and password, or delete their account. */
@Component({
  selector: 'sl-my-account',
  imports: [
    HasPermissionPipe,
    PasswordFormComponent,
    SettingGroupComponent,
    SlBtnComponent,
    SlPersonAvatarComponent,
  ],
  template: `
    @if (person(); as person) {
      <sl-setting-group [heading]="messages.TITLE">
        <div class="row person">
          <sl-person-avatar noDisplayName borderless />
          <span>
            <b>{{ person.displayName }}</b> {{ person.email }}
          </span>
          @if ('ID_CHANGE_OWN_PHOTO' | hasPermission) {
            <sl-btn
              variant="outlined"
              size="small"
              [canGrow]="false"
              [loading]="photoCalls.isRunning()"
              (pressed)="changePhoto(person.hash, person.filename)"
            >
              {{ messages.CHANGE_PHOTO }}
            </sl-btn>
          }
        </div>
      </sl-setting-group>
      <sl-setting-group [heading]="messages.CHANGE_PASSWORD"><sl-password-form /></sl-setting-group>
    }
    @if (canUserDeleteAccount()) {
      <sl-setting-group>
        <div class="row">
          <span>{{ messages.DELETE_ACCOUNT }}</span>
          <sl-btn
            variant="destructive"
            size="small"
            [canGrow]="false"
            [loading]="deletion.isRunning()"
            (pressed)="launchArchiveAccountConfDialog()"
          >
            {{ messages.DELETE_BUTTON }}
          </sl-btn>
        </div>
      </sl-setting-group>
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 1rem;
    }
    .row {
      display: flex;
      align-items: center;
      gap: 1rem;
    }
    span {
      flex: 1;
      min-width: 0;
      overflow-wrap: anywhere;
    }
    b {
      display: block;
    }
    /* On phones, the button goes below a long e-mail address. */
    .person {
      flex-wrap: wrap;
    }
    .person span {
      flex-basis: 13rem;
    }
    @media (width < 320px) {
      .row {
        flex-wrap: wrap;
      }
      span {
        flex-basis: 8rem;
      }
    }
  `,
})
export class MyAccountComponent {
  private readonly alerts = inject(SystemAlertModalService);
  private readonly authInfo = inject(AuthInfoService);
  private readonly ids = inject(StudentIdService);
  /**
   * Obtained in a field because it injects what it needs, which is no longer possible when
   * `changePhoto` runs after a press.
   */
  private readonly openUploader = injectPhotoUploader();
  private readonly service = inject(MyAccountService);
  private readonly sorla = inject(SorlaFacade);

  /**
   * Separate from `photoCalls`, so that a running deletion doesn't show progress on the photo
   * button, or the reverse.
   */
  protected readonly deletion = injectCallRunner();
  protected readonly messages = Messages;
  protected readonly person = this.authInfo.authPerson;
  protected readonly photoCalls = injectCallRunner();

  /**
   * Follows the role, so the row for the deletion comes and goes with it. Without auth info, the
   * policy gets `undefined` and has to decide on that.
   */
  protected readonly canUserDeleteAccount = computed(() =>
    mayDeleteOwnAccount(this.authInfo.authInfo()?.role),
  );

  /**
   * Gets the hash and file name from the template as they were at the press. A later change of
   * `person` therefore can't redirect the upload to somebody else while the dialog is open.
   */
  protected async changePhoto(personHash: string, fileName: string): Promise<void> {
    const change = await this.openUploader(personHash, fileName);
    // Nothing was chosen, so there is nothing to save and no message to show.
    if (!change) return;
    // A function and not a promise, so that the call starts inside the runner, which then can
    // track it and report its failure.
    const save = () => this.ids.changePhoto(personHash, change);
    await this.photoCalls.run(save, { failed: Messages.PHOTO_ERROR });
  }

  /**
   * Asks first and deletes only after a clear yes. The deletion archives the account and then
   * signs out, in this order: if archiving fails, the sign-out is not reached and the person stays
   * signed in to read the message.
   */
  protected async launchArchiveAccountConfDialog(): Promise<void> {
    // Decides which consequence the dialog describes. A super administrator loses the account in
    // all Sorlas, anyone else only in the current one, which the text names.
    const isSuperAdmin = this.authInfo.authInfo()?.role === SorlaRoleType.SUPERADMIN;
    const isSure = await this.alerts.confirm({
      modalType: SystemAlertModalType.WARNING,
      heading: Messages.DELETE_QUESTION,
      message: isSuperAdmin
        ? Messages.DELETE_CONSEQUENCE_SUPERADMIN
        : Messages.DELETE_CONSEQUENCE(this.sorla.sorlaInfo()?.name ?? ''),
      confirmActionBtn: Messages.DELETE_BUTTON,
      closeBtn: Messages.CANCEL,
      isDestructive: true,
    });
    // Up to here nothing was sent, so cancelling leaves the account as it was.
    if (!isSure) return;
    // Archiving and signing out share one run, so the button keeps showing progress until both are
    // done.
    await this.deletion.run(() => this.service.selfArchivePerson(), {
      failed: unlessTooLate(Messages.DELETE_ERROR, LAST_SUPERADMIN_REFUSAL),
    });
  }
}
