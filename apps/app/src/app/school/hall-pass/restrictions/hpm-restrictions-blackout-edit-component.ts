/*
 * Edits one blackout schedule in a modal overlay. `toFields` turns a stored schedule, or none,
 * into the plain shape held by `value`, `scheduleForm` validates that shape, and `save` turns it
 * back into the shape the service stores. `crud` ties these together: it receives the callbacks
 * for loading, storing and deleting, and fills the form through `onSetForm`. Creating and updating
 * both end in `save` and differ only in the object that the form's fields are laid over.
 */
import { Component, inject, signal } from '@angular/core';
import {
  FormField,
  type SchemaPath,
  applyEach,
  form,
  maxLength,
  required,
  validate,
} from '@angular/forms/signals';
import { BLACKOUT_DAYS, getBlockDays } from '#domain/hall-pass/hall-pass-rules.ts';
import type { Weekday } from '#domain/schedule/weekday.ts';
import type { HallPassBlackOut } from '#generated/hall_pass';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlCrudFormActionsComponent } from '#ui/crud-form/sl-crud-form-actions-component.ts';
import { createCrudForm } from '#ui/crud-form/create-crud-form.ts';
import { injectOverlayOutcome } from '#ui/crud-form/inject-overlay-outcome.ts';
import { injectAskToDelete } from '#ui/dialog/inject-ask-to-delete.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { FormErrorComponent } from '#ui/form/form-error-component.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { requiredText } from '#ui/form/required-text.ts';
import { MODAL_OVERLAY_DATA } from '#ui/overlay/modal-overlay-config.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { SlTimeRangeRowComponent } from '#ui/time-range/sl-time-range-row-component.ts';
import { endAfterStart } from '#ui/time-range/end-after-start.ts';
import { WeekdayToggleComponent } from '#ui/toggle/weekday-toggle-component.ts';
import { HallPassService } from '../hall-pass-service.ts';
import {
  HpmBlackoutEditMessages as Messages,
  HpmBlackoutTableMessages,
} from './hpm-restrictions-messages.ts';

/**
 * Times are in the form's `HH:mm` format here, while `NEW_WINDOW` already has the seconds that
 * `save` adds to each slot.
 */
const NEW_SLOT = { startTime: '12:00', endTime: '13:00' };
/**
 * The base that `save` spreads first for a new schedule. The form has no fields for `weekday`,
 * `active` or these two times, so they are stored exactly as given here, and a new schedule
 * therefore starts inactive.
 */
const NEW_WINDOW = {
  weekday: 'EVERYDAY',
  startTime: '12:00:00',
  endTime: '13:00:00',
  active: false,
};

/**
 * Cuts the seconds off, so '08:30:00' becomes '08:30', and `save` appends ':00' again. The default
 * slot appears only when there is no schedule at all: a stored schedule with an empty slot list
 * stays empty and then fails `notEmpty`.
 */
const toFields = (schedule?: HallPassBlackOut) => ({
  name: schedule?.name ?? '',
  days: schedule ? getBlockDays(schedule) : [],
  slots: schedule?.hallPassBlackOutSchedule.map(({ startTime, endTime }) => ({
    startTime: startTime.slice(0, 5),
    endTime: endTime.slice(0, 5),
  })) ?? [{ ...NEW_SLOT }],
});

/** A schedule without days or without time slots would have no effect. */
const notEmpty = (path: SchemaPath<unknown[]>) =>
  validate(path, ({ value }) => (value().length ? undefined : { kind: 'required' }));

/**
 * Creates, changes or deletes a blackout schedule. A new one is stored when the user presses
 * "Create".
 */
@Component({
  selector: 'sl-hpm-restrictions-blackout-edit',
  imports: [
    FormErrorComponent,
    FormField,
    FormTextInputComponent,
    SlBtnComponent,
    SlCrudFormActionsComponent,
    SlEmptyStateComponent,
    SlOverlayPrimaryComponent,
    SlTimeRangeRowComponent,
    WeekdayToggleComponent,
  ],
  templateUrl: './hpm-restrictions-blackout-edit-component.html',
  styleUrl: '../hpm-form.css',
})
export class HpmRestrictionsBlackoutEditComponent {
  private readonly askToDelete = injectAskToDelete();
  private readonly hallPasses = inject(HallPassService);
  /**
   * Undefined when the overlay was opened for a new schedule, in which case `crud.init` gets no id
   * either.
   */
  private readonly schedule = (inject(MODAL_OVERLAY_DATA) as { schedule?: HallPassBlackOut })
    .schedule;

  protected readonly messages = Messages;
  protected readonly value = signal(toFields());
  protected readonly scheduleForm = form(this.value, path => {
    requiredText(path.name);
    maxLength(path.name, 65);
    notEmpty(path.days);
    notEmpty(path.slots);
    // These rules belong to the array's items, not to fixed positions, so a slot added later by
    // `addTimeBlock` is validated too.
    applyEach(path.slots, slot => {
      required(slot.startTime);
      required(slot.endTime);
      endAfterStart(slot);
    });
  });

  protected readonly crud = createCrudForm<HallPassBlackOut>({
    ...injectOverlayOutcome({
      update: HpmBlackoutTableMessages.SAVE_FAILED,
      delete: HpmBlackoutTableMessages.DELETE_FAILED,
    }),
    form: this.scheduleForm,
    get: id => this.hallPasses.getBlackOutWindow(Number(id)),
    onSetForm: schedule => this.value.set(toFields(schedule)),
    create: () => this.save(NEW_WINDOW),
    // Takes the protobuf bookkeeping fields out of the message. Everything else, including the id
    // and `active`, passes through `save` unless a form field replaces it.
    update: ({ $typeName, $unknown, ...stored }) => this.save(stored),
    delete: ({ id }) => this.hallPasses.deleteBlackOutWindow(id),
    onDelete: () => this.askToDelete(Messages.DELETE_QUESTION, Messages.BUTTON_LABEL_DELETE),
  });

  constructor() {
    // A constructor cannot wait for a promise, so the component already exists, with the empty
    // defaults of `toFields()`, while this is still running.
    void this.crud.init(this.schedule?.id, { known: this.schedule });
  }

  /**
   * The copy gives each added slot its own object, so no two slots share one with each other or
   * with the constant.
   */
  protected addTimeBlock(): void {
    this.scheduleForm.slots().value.update(slots => [...slots, { ...NEW_SLOT }]);
  }

  /**
   * `toSpliced` returns a new array, which the signal needs in order to notice the change. The
   * field is marked as touched by hand because a click on a button does not do so, unlike leaving
   * a text input.
   */
  protected removeTimeBlock(index: number): void {
    const field = this.scheduleForm.slots();
    field.value.update(slots => slots.toSpliced(index, 1));
    field.markAsTouched();
  }

  protected updateActiveDays(days: readonly Weekday[]): void {
    const field = this.scheduleForm.days();
    field.value.set([...days]);
    field.markAsTouched();
  }

  /**
   * Later spreads win, so the order matters: stored values first, then the form's. Each day in
   * `BLACKOUT_DAYS` gets an explicit true or false, because a day the user has switched off must
   * overwrite the true that came with `stored`. The slots are rebuilt from their two times alone,
   * for example '08:30' to '08:30:00', and replace the stored list as a whole.
   */
  private save(stored: typeof NEW_WINDOW): Promise<HallPassBlackOut> {
    const { name, days, slots } = this.value();
    return this.hallPasses.updateBlackOutWindow({
      ...stored,
      ...Object.fromEntries(BLACKOUT_DAYS.map(day => [`block${day}`, days.includes(day)])),
      name: name.trim(),
      hallPassBlackOutSchedule: slots.map(({ startTime, endTime }) => ({
        startTime: `${startTime}:00`,
        endTime: `${endTime}:00`,
      })),
    });
  }
}
