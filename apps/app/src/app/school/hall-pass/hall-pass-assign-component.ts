/*
 * Lets the user pick a student and a pass type, add a note and create the pass. `choices` loads
 * the options for both selects, the form writes the input into `draft`, and submitting the form
 * runs `assign`. A refusal is kept in `refusal` and leaves the sheet and its input in place, while
 * a success closes the sheet and then shows a message.
 */
import { Component, inject, resource, signal } from '@angular/core';
import { FormField, FormRoot, form, maxLength, required } from '@angular/forms/signals';
import { hallPassErrorLabel } from '#domain/hall-pass';
import { SorlaRoleType } from '#domain/role';
import type { HallPassType } from '#generated/hall_pass';
import { SystemAlertComponent, SystemAlertSnackBarService } from '#ui/alert';
import { SlBtnComponent } from '#ui/button';
import { FormTextInputComponent } from '#ui/form';
import { ModalOverlayActionType, ModalOverlayRef, SlOverlayPrimaryComponent } from '#ui/overlay';
import { FormSelectComponent } from '#ui/select';
import { PeopleFacade } from '#app/shared/people-data';
import { HallPassService } from './hall-pass-service.ts';
import { HallPassAssignLabels, HpmActionMessages } from './hpm-messages.ts';

/** A sheet that gives a student a pass. It stays open while the pass is refused. */
@Component({
  selector: 'sl-hall-pass-assign',
  imports: [
    FormField,
    FormRoot,
    FormSelectComponent,
    FormTextInputComponent,
    SlBtnComponent,
    SlOverlayPrimaryComponent,
    SystemAlertComponent,
  ],
  templateUrl: './hall-pass-assign-component.html',
  styleUrl: './hall-pass-assign-component.css',
})
export class HallPassAssignComponent {
  private readonly hallPassService = inject(HallPassService);
  private readonly people = inject(PeopleFacade);
  private readonly overlay = inject(ModalOverlayRef);
  private readonly snackBar = inject(SystemAlertSnackBarService);

  protected readonly labels = HallPassAssignLabels;
  protected readonly refusal = signal<string | undefined>(undefined);

  protected readonly choices = resource({
    loader: async () => {
      // Both lists load at the same time. If one of them fails, the resource has an error and
      // offers no choices at all.
      const [students, types] = await Promise.all([
        this.people.fetchPeopleByRoleTypes([SorlaRoleType.STUDENT]),
        this.hallPassService.listTypes(),
      ]);
      // The value of a student is only the hash, but that of a type is the whole object, because
      // `assign` also needs its default time.
      return {
        students: students.map(({ displayName, personHash }) => ({
          label: displayName,
          value: personHash,
        })),
        types: types.map(type => ({
          label: type.name,
          value: type,
          icon: type.bannerHash,
          color: type.color,
        })),
      };
    },
  });

  /**
   * The form's model: fields write here, and `assign` reads from here. The type is null until one
   * has been chosen.
   */
  private readonly draft = signal({
    studentHash: '',
    type: null as HallPassType | null,
    note: '',
  });
  protected readonly assignForm = form(
    this.draft,
    path => {
      required(path.studentHash);
      required(path.type);
      // The same limit as `MAX_NOTE_LENGTH` in the actions service, so change both together.
      maxLength(path.note, 180);
    },
    { submission: { action: () => this.assign() } },
  );

  protected cancel(): void {
    this.overlay.dismiss();
  }

  private async assign(): Promise<void> {
    const { studentHash, type, note } = this.draft();
    // The type can't be null here, because the form requires it and runs its action only when it
    // is valid.
    const { id, defaultHallPassTime } = type!;
    // The call takes a list of students, and this sheet passes exactly one.
    const answer = await this.hallPassService.createHallPass(
      id,
      [studentHash],
      defaultHallPassTime,
      note,
    );
    // A refusal comes back as an entry in `errors` of a normal answer, not as an exception. Only
    // the first one is shown.
    const error = answer.errors[0];
    if (error) {
      this.refusal.set(`${error.name}: ${hallPassErrorLabel(error.errorCode)}`);
    } else {
      // Closes with CREATE, so whoever opened the sheet can tell a new pass from `cancel`, which
      // dismisses it.
      this.overlay.close(ModalOverlayActionType.CREATE);
      this.snackBar.success(HpmActionMessages.ASSIGN_SUCCESS);
    }
  }
}
