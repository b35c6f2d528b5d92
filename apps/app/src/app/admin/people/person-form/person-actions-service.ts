/*
 * Carries out actions on a person and tells the user how they ended. Archiving and deleting first
 * ask LastOwnerService, then the user, and send nothing if either says no. The call then goes to
 * PeopleManagerService, and the call runner shows the success or failure text. Sending an
 * invitation or completing a new person needs no confirmation and starts at once.
 */
import { Service, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { SystemAlertModalType } from '#ui/alert-modal/system-alert-modal-data.ts';
import { SlRemoveProgramConfirmDialogComponent } from '#ui/dialog/sl-remove-program-confirm-dialog-component.ts';
import { failureReason, unlessRefused, unlessTooLate } from '#ui/failure/failure-reason.ts';
import { type CallOptions, injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { OverlayHost } from '#ui/layer/overlay-host.ts';
import { LastOwnerService } from '../last-owner-service.ts';
import { PeopleManagerService } from '../people-manager-service.ts';
import { PersonActionMessages, PersonFormMessages } from './person-form-messages.ts';

/** The server's own text about a refusal. Empty if there is a general reason, which is appended. */
export const refusalText = (error: unknown): string =>
  failureReason(error) ? '' : (error as Error).message;

/**
 * Actions on a person. Each shows its result. Those that need a confirmation resolve to whether they
 * were carried out.
 */
@Service()
export class PersonActionsService {
  private readonly people = inject(PeopleManagerService);
  private readonly lastOwner = inject(LastOwnerService);
  private readonly overlayHost = inject(OverlayHost);
  private readonly modals = inject(SystemAlertModalService);
  private readonly calls = injectCallRunner();

  /** Saves what can't be sent with a new person. "Try again" stays after the form has closed. */
  completePerson(...update: Parameters<PeopleManagerService['updatePerson']>): Promise<boolean> {
    // The runner gets a function and not a promise, so that "Try again" sends a new call with the
    // same arguments.
    return this.calls.run(() => this.people.updatePerson(...update), {
      succeeded: PersonFormMessages.CREATED,
      failed: PersonActionMessages.COMPLETE_ERROR,
    });
  }

  async archivePerson(personHash: string, name: string): Promise<boolean> {
    // Checked before the question, so nobody confirms something that can't be done.
    if (!(await this.lastOwner.canLeave([personHash]))) return false;
    const question = PersonActionMessages.ARCHIVE_QUESTION(name);
    if (
      !(await this.ask(question, PersonFormMessages.ARCHIVE, PersonActionMessages.ARCHIVE_EFFECT))
    )
      return false;
    // The call is already under way when run receives its promise. It must therefore stay below
    // both checks.
    return this.run(
      this.people.archivePerson(personHash),
      PersonActionMessages.ARCHIVED,
      unlessRefused(PersonActionMessages.ARCHIVE_ERROR),
    );
  }

  async sendInvite(personHash: string): Promise<void> {
    // Passed as a function, like completePerson, so the call can be repeated. The result of run is
    // dropped, as callers get no outcome.
    await this.calls.run(() => this.people.resendPinEmail(personHash), {
      succeeded: PersonActionMessages.INVITED,
      failed: unlessTooLate(PersonActionMessages.INVITE_ERROR, PersonActionMessages.INVITE_REFUSED),
    });
  }

  /** The user has to type the person's name before deleting them. */
  async deletePerson(personHash: string, name: string): Promise<boolean> {
    if (!(await this.lastOwner.canLeave([personHash]))) return false;
    const dialog = this.overlayHost.openDialog<boolean>(SlRemoveProgramConfirmDialogComponent, {
      data: { matchString: name, titleLocaleValue: PersonActionMessages.PERSON },
    });
    // The default covers a dialog that closes without a value, for which firstValueFrom would
    // otherwise reject. Closing it counts as a no.
    if (!(await firstValueFrom(dialog.closed, { defaultValue: false }))) return false;
    return this.run(
      this.people.deletePerson(personHash),
      PersonActionMessages.DELETED,
      unlessRefused(PersonActionMessages.DELETE_ERROR),
    );
  }

  /**
   * Sends the password as the only changed field, so other input in an open form is not saved with
   * it.
   */
  async changePassword(personHash: string, password: string): Promise<boolean> {
    if (!(await this.askAboutPassword())) return false;
    return this.run(
      this.people.updatePerson({ password }, personHash),
      PersonActionMessages.PASSWORD_CHANGED,
      error => {
        // The server's own text is empty when there is a general reason. A text such as "Too
        // short" is put after UPDATE_ERROR and a full stop; without one, PASSWORD_ERROR is shown
        // alone.
        const reason = refusalText(error);
        return reason
          ? `${PersonFormMessages.UPDATE_ERROR}. ${reason}`
          : PersonActionMessages.PASSWORD_ERROR;
      },
    );
  }

  /**
   * Also available on its own, for callers that save the password themselves.
   */
  askAboutPassword(): Promise<boolean> {
    return this.ask(PersonActionMessages.PASSWORD_QUESTION, PersonActionMessages.PASSWORD_CHANGE);
  }

  /**
   * Resolves to the user's answer. Questions without a described effect leave the message empty.
   */
  private ask(heading: string, confirmActionBtn: string, message = ''): Promise<boolean> {
    return this.modals.confirm({
      modalType: SystemAlertModalType.WARNING,
      heading,
      message,
      confirmActionBtn,
      closeBtn: PersonFormMessages.CANCEL,
    });
  }

  private run(
    call: Promise<unknown>,
    succeeded: string,
    failed: CallOptions['failed'],
  ): Promise<boolean> {
    // No retry, because the function returns the same promise each time: a second run would only
    // repeat the first outcome without sending anything.
    return this.calls.run(() => call, { succeeded, failed, retry: false });
  }
}
