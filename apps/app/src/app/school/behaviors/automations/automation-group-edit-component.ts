/*
 * Edits one automation group in an overlay. A stored group becomes a flat draft through toDraft(),
 * the form validates and hides fields of that draft, and toGroup() builds the message that the
 * CRUD form sends to AutomationGroupDataService. The draft signal is the shared state: the form
 * writes it, and the computed values and toGroup() read it. Stored data without a field, such as
 * the check-in triggers, is taken from the CRUD form's record when saving.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { FormField, form, hidden, required, validate } from '@angular/forms/signals';
import { format } from 'date-fns';
import { AutoResetFrequency } from '#domain/behavior/automation-rules.ts';
import { plainMessage } from '#domain/type/plain-message.ts';
import type { Automation } from '#generated/automation';
import { SystemAlertComponent } from '#ui/alert/system-alert-component.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlCrudFormActionsComponent } from '#ui/crud-form/sl-crud-form-actions-component.ts';
import { createCrudForm } from '#ui/crud-form/create-crud-form.ts';
import { FormMultiDateComponent } from '#ui/date/form-multi-date-component.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { requiredText } from '#ui/form/required-text.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { MODAL_OVERLAY_DATA } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayRef } from '#ui/overlay/modal-overlay-ref.ts';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { MINUTE, injectNow } from '#ui/time/inject-now.ts';
import { FormToggleComponent } from '#ui/toggle/form-toggle-component.ts';
import { BmMessages } from '../bm-messages.ts';
import { injectEditorSupport } from '../editor-support.ts';
import { injectBehaviorTypes } from '../inject-types.ts';
import { InvalidFormAlertComponent } from '../invalid-form-alert-component.ts';
import { toTypeOption } from '../type-options.ts';
import { AutomationGroupDataService } from './automation-data-service.ts';
import { AutomationGroupEditMessages } from './automation-messages.ts';
import {
  type AutomationResetData,
  AutomationResetModalComponent,
} from './reset/automation-reset-modal-component.ts';
import { AutomationService } from './reset/automation-service.ts';

const messages = { ...BmMessages, ...AutomationGroupEditMessages };

/**
 * toGroup() writes the same frequency and time into each entry of a schedule, so the first entry
 * speaks for all, while the dates are collected from each. Without a group the result is an empty
 * draft with the time 00:00.
 */
function toDraft(group?: Automation) {
  const { name = '', description = '', triggers, autoReset = [] } = group ?? {};
  return {
    name,
    description,
    behaviorIds: triggers?.behaviors.map(({ id }) => id) ?? [],
    resets: autoReset.length > 0,
    frequency: autoReset[0]?.frequency ?? null,
    dates: autoReset.map(({ date }) => date).filter(Boolean) as readonly string[] | null,
    time: autoReset[0]?.time || '00:00',
  };
}

type AutomationGroupDraft = ReturnType<typeof toDraft>;

/** Creates, changes or deletes an automation group. It receives the `id` of an existing one. */
@Component({
  selector: 'sl-bm-types-automations-edit-group',
  imports: [
    FormField,
    FormMultiDateComponent,
    FormSelectComponent,
    FormTextInputComponent,
    FormToggleComponent,
    InvalidFormAlertComponent,
    SlBtnComponent,
    SlCrudFormActionsComponent,
    SlLoadStatusComponent,
    SlOverlayPrimaryComponent,
    SystemAlertComponent,
  ],
  templateUrl: './automation-group-edit-component.html',
  styleUrl: '../editor.css',
})
export class AutomationGroupEditComponent {
  private readonly counters = inject(AutomationService);
  private readonly groups = inject(AutomationGroupDataService);
  private readonly overlay = inject(ModalOverlayRef);
  private readonly now = injectNow(MINUTE);
  private readonly overlays = inject(ModalOverlayService);
  protected readonly id = inject<{ id?: number }>(MODAL_OVERLAY_DATA).id;
  protected readonly types = injectBehaviorTypes();

  protected readonly messages = messages;
  protected readonly draft = signal(toDraft());
  protected readonly fields = form(this.draft, path => {
    const isNotCustom = () =>
      !this.draft().resets || this.draft().frequency !== AutoResetFrequency.CUSTOM;
    requiredText(path.name);
    // A group that is triggered only by check-ins is valid without behavior types, though the
    // editor doesn't show those triggers.
    validate(path.behaviorIds, () =>
      this.behaviorIds().length || this.checkinTriggers().length ? undefined : { kind: 'required' },
    );
    // Hidden fields don't count in the form's validity. The rules below for the frequency
    // therefore matter only while resets are on, and those for dates and time only while the
    // frequency is also CUSTOM.
    hidden(path.frequency, { when: () => !this.draft().resets });
    hidden(path.dates, { when: isNotCustom });
    hidden(path.time, { when: isNotCustom });
    required(path.frequency);
    required(path.time);
    validate(path.time, () =>
      this.isOverToday() ? { kind: 'past', message: messages.TIME_OVER } : undefined,
    );
    validate(path.dates, ({ value }) => (value()?.length ? undefined : { kind: 'required' }));
  });
  /** The selected types without deleted ones, which the select can't show. */
  private readonly behaviorIds = computed(() =>
    this.draft().behaviorIds.filter(
      id => !this.types.source.hasValue() || this.types.list().some(type => type.id === id),
    ),
  );
  protected readonly typeOptions = computed(() => this.types.list().map(toTypeOption));
  /**
   * An inactive type can still be in the list and stay selected, unlike a deleted one.
   */
  protected readonly countsInactiveType = computed(() =>
    this.types.list().some(({ id, active }) => !active && this.draft().behaviorIds.includes(id)),
  );
  /**
   * Whether today's reset would be in the past, and so never happen. One that has already happened
   * may stay in the schedule.
   */
  private readonly isOverToday = computed(() => {
    const today = format(this.now(), 'yyyy-MM-dd');
    // Times are compared as text, which works because both are zero-padded 24-hour values. At
    // 14:30, a time of 09:00 or 14:30 today is due and 15:00 isn't.
    const isDue = ({ dates, time }: AutomationGroupDraft) =>
      !!dates?.includes(today) && time <= format(this.now(), 'HH:mm');
    // A new group has no record, so its stored draft has no dates and excuses nothing.
    const stored = toDraft(this.crud.record());
    // At 14:30, a stored reset for today at 09:00 may stay, but moving it to 10:00 is an error.
    const isStored = isDue(stored) && stored.time === this.draft().time;
    return isDue(this.draft()) && !isStored;
  });
  protected readonly frequencyHelp = computed(
    () => messages.FREQUENCIES.find(({ value }) => value === this.draft().frequency)?.help,
  );

  /**
   * Has to come after fields, because it takes the form at once. The computed values above may use
   * its record, since they run only when they are read.
   */
  protected readonly crud = createCrudForm<Automation, Automation | undefined>({
    ...injectEditorSupport<Automation | undefined>(messages, (action, group) =>
      this.overlay.close(action === 'update' ? 'submit' : (action ?? 'close'), group),
    ),
    form: this.fields,
    get: id => this.groups.fetch(Number(id)),
    onSetForm: group => this.draft.set(toDraft(group)),
    create: () => this.groups.create({ ...this.toGroup(), active: true }),
    // toGroup() returns neither an id nor the active flag, so both keep their stored values. What
    // it does return replaces the stored data.
    update: stored => this.groups.update({ ...plainMessage(stored), ...this.toGroup() }),
    delete: ({ id }) => this.groups.delete(id),
  });

  constructor() {
    void this.crud.init(this.id);
  }

  protected openResetModal({ id, name }: Automation, type: 'all' | 'selection'): void {
    const data: AutomationResetData = {
      type,
      automationGroupName: name,
      // Resetting everyone sends the word 'all' in place of the chosen hashes.
      save: (value, hashes) =>
        this.counters.resetMultipleAutomationCounts([id], value, type === 'all' ? type : hashes),
    };
    this.overlays.open(AutomationResetModalComponent, { data, disposeOnNavigation: false });
  }

  /** The editor has no field for the check-in triggers, so it keeps them as they are. */
  private checkinTriggers(): NonNullable<Automation['triggers']>['checkinReason'] {
    return this.crud.record()?.triggers?.checkinReason ?? [];
  }

  private toGroup() {
    const { name, description, resets, frequency, dates, time } = this.draft();
    // Uses the filtered ids, so saving also removes deleted types. With 3 and 7 stored and 7
    // deleted, only 3 is sent once the types are loaded.
    const behaviors = this.behaviorIds().map(id => {
      const type = this.types.list().find(one => one.id === id);
      const { name = '', iconType = '', iconColor = '' } = type ?? {};
      return { id, name, iconType, iconColor };
    });
    // CUSTOM gives one entry per date, all with the same time, so two dates at 07:30 become two
    // entries. Another frequency gives a single entry without date or time.
    const schedule =
      frequency === AutoResetFrequency.CUSTOM
        ? (dates ?? []).map(date => ({ frequency, date, time }))
        : [{ frequency: frequency ?? '' }];
    // Turning resets off sends an empty schedule, whatever the hidden fields still hold.
    return {
      name: name.trim(),
      description,
      triggers: { behaviors, checkinReason: this.checkinTriggers() },
      autoReset: resets ? schedule : [],
    };
  }
}
