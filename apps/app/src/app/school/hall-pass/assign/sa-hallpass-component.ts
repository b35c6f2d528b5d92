/*
 * Collects the details of a pass in the selection assigner and turns them into the payload for its
 * creation. All input is kept in one draft signal, which the form edits and validates. The chosen
 * type comes from the assigner and determines the default duration and whether an approver is
 * required. The payload function joins both and returns undefined until everything is complete.
 * Staff and people who create their own pass see different fields and follow different rules for
 * the duration.
 */
import { Component, computed, inject } from '@angular/core';
import { FormField, form, maxLength, required } from '@angular/forms/signals';
import { startOfToday } from 'date-fns';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { TeacherSearchDirective } from '#app/shared/people-data/components/teacher-search-directive.ts';
import { SelectionAssignerService } from '#app/shared/selection-assigner/selection-assigner-service.ts';
import { selfGrantedDuration } from '#domain/hall-pass/hall-pass-rules.ts';
import { Permission } from '#domain/role/permission.ts';
import { SorlaSettingKey } from '#domain/setting/sorla-setting-key.ts';
import { FormCheckboxComponent } from '#ui/checkbox/form-checkbox-component.ts';
import { FormDateComponent } from '#ui/date/form-date-component.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import type { FormSelectOption } from '#ui/select/form-select-option.ts';
import { HallPassAssignLabels as Labels } from './hall-pass-assign-labels.ts';
import type { HallPassAssignerItem } from './hall-pass-assigner-item.ts';
import type { HallPassAssignPayload } from './hall-pass-selector.ts';
import { HallPassTimeSelectComponent } from './hall-pass-time-select-component.ts';
import { requireStart, scheduledStart, suggestedStart } from '../pass-schedule.ts';

const EMPTY_DRAFT = {
  /**
   * The duration that the user has selected. It applies only to the type for which it was selected.
   */
  chosen: { typeId: 0, minutes: 0 },
  note: '',
  approverHash: null as string | null,
  approverName: '',
  isScheduled: false,
  date: null as Date | null,
  time: '',
};

/** The fields for the details of a pass, below the types. */
@Component({
  selector: 'sl-sa-hallpass',
  imports: [
    FormCheckboxComponent,
    FormDateComponent,
    FormField,
    FormSelectComponent,
    FormTextInputComponent,
    HallPassTimeSelectComponent,
    TeacherSearchDirective,
  ],
  templateUrl: './sa-hallpass-component.html',
  styles: `
    :host,
    section {
      display: grid;
      gap: 1rem;
    }
    section {
      gap: 0.5rem;
    }
    .start {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(10rem, 1fr));
      align-items: start;
      gap: 1rem;
    }
  `,
})
export class SaHallpassComponent {
  private readonly assigner = inject(SelectionAssignerService);
  private readonly sorla = inject(SorlaFacade);
  /**
   * The form writes to this signal directly, so the duration and the payload follow each edit.
   */
  private readonly draft = this.assigner.keepDraft(EMPTY_DRAFT);

  protected readonly labels = Labels;
  protected readonly today = startOfToday();
  protected readonly isSelfGranted = !inject(PermissionsService).hasPermission(
    Permission.HALL_PASS_MANAGE,
  );
  protected readonly type = computed(
    () => this.assigner.chosenItem() as HallPassAssignerItem | undefined,
  );
  protected readonly allowsNote = computed(
    () => !this.isSelfGranted && this.sorla.getSetting(SorlaSettingKey.PASS_ALLOW_NOTE),
  );
  /**
   * Applies only to people who create their own pass. Either the type or the general setting is
   * enough to require an approver.
   */
  private readonly mustNameApprover = computed(
    () =>
      this.isSelfGranted &&
      (!!this.type()?.requireTeacherApproval ||
        this.sorla.getSetting(SorlaSettingKey.PASS_ASSIGN_STAFF)),
  );
  /**
   * Staff always see the field but may leave it empty. Others see it only when they have to fill
   * it in.
   */
  protected readonly showsApprover = computed(() => !this.isSelfGranted || this.mustNameApprover());

  /**
   * For a self-granted pass, the rules decide and a selected duration has no effect. For staff,
   * suppose type 4 has a default of 5 minutes and they select 10. Changing to type 7 shows the
   * default of type 7, and going back to type 4 shows 10 again. Without a type, the result is 0.
   */
  protected readonly duration = computed(() => {
    const { id, duration = 0 } = this.type() ?? {};
    if (this.isSelfGranted) return selfGrantedDuration(duration, key => this.sorla.getSetting(key));
    const { chosen } = this.draft();
    return chosen.typeId === id ? chosen.minutes : duration;
  });

  protected readonly details = form(this.draft, path => {
    maxLength(path.note, 180);
    // Checked again when the type changes, because the condition is a signal that depends on it.
    required(path.approverHash, { when: this.mustNameApprover });
    requireStart(path, this.draft);
  });

  constructor() {
    // Hands over a function instead of a value, so that the assigner gets the current state
    // whenever it asks.
    this.assigner.setPayload(() => this.payload());
  }

  protected assignerChange(option: unknown): void {
    // The select stores only the hash, but the dialog for pending requests needs the name too.
    // Clearing the select also clears the name.
    this.details.approverName().value.set((option as FormSelectOption | null)?.label ?? '');
  }

  protected chooseDuration(minutes: number): void {
    // Stores the type with the minutes, since the duration ignores a choice that was made for
    // another type.
    this.details.chosen().value.set({ typeId: this.type()?.id ?? 0, minutes });
  }

  /** The submit button is disabled until both fields have a value, so show the errors at once. */
  protected setIsScheduledState(isScheduled: boolean): void {
    this.details.isScheduled().value.set(isScheduled);
    this.details.date().markAsTouched();
    this.details.time().markAsTouched();
  }

  /** Suggests a start when the user clicks the empty field, unless they have started to type. */
  protected setDefaultScheduledTimeValue({ target }: Event): void {
    // A half-typed time has an empty value too, and only badInput tells it apart from an untouched
    // field.
    if (!(target instanceof HTMLInputElement) || target.value || target.validity.badInput) return;
    const { date, time } = suggestedStart();
    // Keeps a date that the user has already chosen and fills in only the time.
    this.draft.update(draft => ({ ...draft, date: draft.date ?? date, time }));
  }

  private payload(): HallPassAssignPayload | undefined {
    const [type, draft] = [this.type(), this.draft()];
    // A duration of 0 means that none is selected, so it blocks the pass like a missing type or an
    // invalid field.
    if (!type || !this.duration() || !this.details().valid()) return undefined;
    // The draft may still hold an approver or a note from before their fields were hidden. Both
    // the hash and the note are then sent as empty texts.
    return {
      typeId: type.id,
      typeName: type.name,
      duration: this.duration(),
      startDate: scheduledStart(draft)?.toISOString(),
      teacherAssignedHash: this.showsApprover() ? (draft.approverHash ?? '') : '',
      teacherAssignedName: draft.approverName,
      note: this.allowsNote() ? draft.note : '',
    };
  }
}
