import { Service, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { SystemAlertSnackBarService } from '#ui/alert';
import { SystemAlertModalService, SystemAlertModalType } from '#ui/alert-modal';
import { SlRemoveProgramConfirmDialogComponent } from '#ui/dialog';
import { OverlayHost } from '#ui/layer';
import { PeopleManagerService } from '../people-manager-service.ts';
import { PersonActionMessages, PersonFormMessages } from './person-form-messages.ts';

/** What is done to a person after a question. Each answers whether it was done, and says how it went. */
@Service()
export class PersonActionsService {
  private readonly people = inject(PeopleManagerService);
  private readonly overlayHost = inject(OverlayHost);
  private readonly modals = inject(SystemAlertModalService);
  private readonly snackBar = inject(SystemAlertSnackBarService);

  async archivePerson(personHash: string, name: string): Promise<boolean> {
    const question = PersonActionMessages.ARCHIVE_QUESTION(name);
    if (
      !(await this.ask(question, PersonFormMessages.ARCHIVE, PersonActionMessages.ARCHIVE_EFFECT))
    )
      return false;
    return this.run(
      this.people.archivePerson(personHash),
      PersonActionMessages.ARCHIVED,
      PersonActionMessages.ARCHIVE_ERROR,
    );
  }

  /** Only whoever types the name can delete the person. */
  async deletePerson(personHash: string, name: string): Promise<boolean> {
    const dialog = this.overlayHost.openDialog<boolean>(SlRemoveProgramConfirmDialogComponent, {
      data: { matchString: name, titleLocaleValue: PersonActionMessages.PERSON },
    });
    if (!(await firstValueFrom(dialog.closed, { defaultValue: false }))) return false;
    return this.run(
      this.people.deletePerson(personHash),
      PersonActionMessages.DELETED,
      PersonActionMessages.DELETE_ERROR,
    );
  }

  async changePassword(personHash: string, password: string): Promise<boolean> {
    if (!(await this.askAboutPassword())) return false;
    return this.run(
      this.people.updatePerson({ password }, personHash),
      PersonActionMessages.PASSWORD_CHANGED,
      PersonActionMessages.PASSWORD_ERROR,
    );
  }

  askAboutPassword(): Promise<boolean> {
    return this.ask(PersonActionMessages.PASSWORD_QUESTION, PersonActionMessages.PASSWORD_CHANGE);
  }

  private ask(heading: string, confirmActionBtn: string, message = ''): Promise<boolean> {
    return this.modals.confirm({
      modalType: SystemAlertModalType.WARNING,
      ...{ heading, message, confirmActionBtn },
      closeBtn: PersonFormMessages.CANCEL,
    });
  }

  private async run(call: Promise<unknown>, success: string, failure: string): Promise<boolean> {
    try {
      await call;
      this.snackBar.success(success);
      return true;
    } catch (error) {
      console.error(error);
      this.snackBar.error(failure);
      return false;
    }
  }
}
