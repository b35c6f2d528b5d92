/*
 * Edits one date range preset in an overlay. The form keeps its state in one signal, and the CRUD
 * helper drives loading, saving and deleting through the callbacks given to it. A stored preset is
 * converted to the form's shape when it arrives and back again when it is saved. Saving and
 * deleting produce a change with an action and its data, which tells the opener what to update. An
 * end date that follows the current day is kept as a flag, with no end date beside it.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { FormField, form, requiredError, validate } from '@angular/forms/signals';
import { endOfToday } from 'date-fns';
import { SystemAlertComponent } from '#ui/alert/system-alert-component.ts';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { SystemAlertModalType } from '#ui/alert-modal/system-alert-modal-data.ts';
import { FormCheckboxComponent } from '#ui/checkbox/form-checkbox-component.ts';
import { SlCrudFormActionsComponent } from '#ui/crud-form/sl-crud-form-actions-component.ts';
import { createCrudForm } from '#ui/crud-form/create-crud-form.ts';
import { injectOverlayOutcome } from '#ui/crud-form/inject-overlay-outcome.ts';
import { FormDateRangeComponent } from '#ui/date/form-date-range-component.ts';
import type { DateRange } from '#ui/date-range/date-range.ts';
import type { DateRangePresetRecord } from '#ui/date-range/date-preset-utils.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { MODAL_OVERLAY_DATA } from '#ui/overlay/modal-overlay-config.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { SlTooltipComponent } from '#ui/text/sl-tooltip-component.ts';
import type { DatePresetChange } from './date-presets-edit-modal-service.ts';
import { DatePresetsEditMessages as messages } from './date-presets-messages.ts';
import { type CustomPreset, DateRangePresetsService } from './date-range-presets-service.ts';

/** Creates, changes or deletes a date range of the Sorla. It receives the ID of an existing one. */
@Component({
  selector: 'sl-sm-date-presets-edit',
  imports: [
    FormCheckboxComponent,
    FormDateRangeComponent,
    FormField,
    FormTextInputComponent,
    SlCrudFormActionsComponent,
    SlLoadStatusComponent,
    SlOverlayPrimaryComponent,
    SlTooltipComponent,
    SystemAlertComponent,
  ],
  templateUrl: './date-presets-edit-component.html',
  styleUrl: './date-presets-edit-component.css',
})
export class DatePresetsEditComponent {
  private readonly modals = inject(SystemAlertModalService);
  private readonly service = inject(DateRangePresetsService);
  protected readonly id = inject<{ id: number | undefined }>(MODAL_OVERLAY_DATA).id;

  protected readonly messages = messages;
  /**
   * This is the last moment of the day on which the editor was opened, so a start date of today
   * doesn't count as future.
   */
  protected readonly today = endOfToday();
  private readonly value = signal({
    name: '',
    dateRange: null as DateRange | null,
    endDateIsCurrentDay: false,
  });
  protected readonly fields = form(this.value, path => {
    // A range needs a start, and it needs either an end or the flag that it ends today. A start of
    // 1 March without an end is therefore an error until the flag is set. Reading the flag through
    // `valueOf` makes the rule run again when the flag changes.
    validate(path.dateRange, ({ value, valueOf }) => {
      const { start, end } = value() ?? {};
      return start && (end || valueOf(path.endDateIsCurrentDay)) ? undefined : requiredError();
    });
  });
  protected readonly endsToday = computed(() => this.value().endDateIsCurrentDay);
  /**
   * A missing start counts as 0, which is earlier than today, so an empty form shows no future
   * date.
   */
  protected readonly isStartDateInTheFuture = computed(
    () => (this.value().dateRange?.start ?? 0) > this.today,
  );
  /** The end date that "today" has replaced, in case the user changes their mind. */
  private replacedEnd: Date | null = null;

  /**
   * Field initializers run in order, so this must stay below `fields`, which it passes on.
   */
  protected readonly crud = createCrudForm<DateRangePresetRecord, DatePresetChange>({
    ...injectOverlayOutcome(messages.SAVE_ERROR),
    form: this.fields,
    discardQuestion: messages.DELETE_CONFIRM_DISCARD_TITLE,
    get: id => this.service.fetchPreset(Number(id)),
    // Without a loaded preset, the form keeps its empty start values.
    onSetForm: preset => preset && this.value.set(toFormValue(preset)),
    create: async () => ({
      action: 'create',
      data: await this.service.createPreset({ ...this.preset(), active: true }),
    }),
    // The form has no field for the active state, so it is taken over from the loaded preset.
    // Otherwise, saving a new name would lose whether the preset is switched on.
    update: async ({ active }) => ({
      action: 'update',
      data: await this.service.updatePreset({ ...this.preset(), id: this.id!, active }),
    }),
    delete: async () => {
      await this.service.deletePreset(this.id!);
      return { action: 'delete', data: this.id! };
    },
    // This only asks the question. The backend call is in `delete`.
    onDelete: () =>
      this.modals.confirm({
        modalType: SystemAlertModalType.WARNING,
        heading: messages.DELETE_CONFIRM_TITLE,
        message: messages.DELETE_CONFIRM_DESC,
        confirmActionBtn: messages.DELETE_CONFIRM_DELETE_BTN,
        closeBtn: messages.DELETE_CONFIRM_CANCEL_BTN,
        isDestructive: true,
      }),
  });

  constructor() {
    void this.crud.init(this.id);
  }

  /**
   * Ticking the box remembers the end date and clears it, and unticking puts it back. With 1 to 31
   * March, ticking leaves 1 March without an end, and unticking restores 31 March. A preset that
   * was loaded with the flag has no remembered end, so unticking leaves the end empty and the form
   * asks for one.
   */
  protected setTodayAsEndDate(endDateIsCurrentDay: boolean): void {
    const { start = null, end = null } = this.value().dateRange ?? {};
    if (endDateIsCurrentDay) this.replacedEnd = end;
    const dateRange = { start, end: endDateIsCurrentDay ? null : this.replacedEnd };
    this.value.update(value => ({ ...value, dateRange, endDateIsCurrentDay }));
  }

  private preset(): Omit<CustomPreset, 'active'> {
    const { name, dateRange, endDateIsCurrentDay } = this.value();
    return {
      name,
      startDate: dateRange?.start ?? undefined,
      endDate: dateRange?.end ?? undefined,
      endDateIsCurrentDay,
    };
  }
}

/**
 * Drops the end date of a preset that ends today, because the service fills in the current day
 * there. Without this, that computed day would show up as if the user had picked it.
 */
function toFormValue({ name, startDate, endDate, endDateIsCurrentDay }: DateRangePresetRecord) {
  const end = endDateIsCurrentDay ? null : (endDate ?? null);
  return { name, dateRange: { start: startDate ?? null, end }, endDateIsCurrentDay };
}
