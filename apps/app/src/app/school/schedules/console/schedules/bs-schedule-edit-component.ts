import { Component, computed, inject, resource, signal } from '@angular/core';
import { FormField, applyEach, form, validate } from '@angular/forms/signals';
import type { Weekday } from '#domain/schedule/weekday.ts';
import { clashingDays } from '#domain/schedule/clashing-days.ts';
import type { BellSchedule } from '#generated/bell_schedule';
import { SystemAlertComponent } from '#ui/alert/system-alert-component.ts';
import { SlCrudFormActionsComponent } from '#ui/crud-form/sl-crud-form-actions-component.ts';
import { FormErrorComponent } from '#ui/form/form-error-component.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { requiredText } from '#ui/form/required-text.ts';
import { SlFailureComponent } from '#ui/load-status/sl-failure-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { MODAL_OVERLAY_DATA } from '#ui/overlay/modal-overlay-config.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { SlTooltipComponent } from '#ui/text/sl-tooltip-component.ts';
import { endAfterStart } from '#ui/time-range/end-after-start.ts';
import { WeekdayToggleComponent } from '#ui/toggle/weekday-toggle-component.ts';
import { BellSchedulesService } from '../../bell-schedules-service.ts';
import { BsPeriodsService } from '../../bs-periods-service.ts';
import { injectRecordEditor } from '../inject-record-editor.ts';
import { injectTimetable } from '../inject-timetable.ts';
import { BsPeriodsFieldComponent } from './bs-periods-field-component.ts';
import { BsSchedulesMessages as messages } from './bs-schedules-messages.ts';
import { toPeriodRows } from './period-rows.ts';

const toFields = (schedule?: BellSchedule) => ({
  name: schedule?.name ?? '',
  periods: toPeriodRows(schedule?.periods ?? []),
  days: (schedule?.days ?? []) as Weekday[],
  termIds: schedule?.termIds ?? [],
});

/** Edits a schedule's name, periods, weekdays and terms. */
@Component({
  selector: 'sl-sm-bs-schedule-edit',
  imports: [
    BsPeriodsFieldComponent,
    FormErrorComponent,
    FormField,
    FormSelectComponent,
    FormTextInputComponent,
    SlCrudFormActionsComponent,
    SlFailureComponent,
    SlLoadStatusComponent,
    SlOverlayPrimaryComponent,
    SlTooltipComponent,
    SystemAlertComponent,
    WeekdayToggleComponent,
  ],
  templateUrl: './bs-schedule-edit-component.html',
  styleUrl: '../bs-editor.css',
})
export class BsScheduleEditComponent {
  private readonly periodsService = inject(BsPeriodsService);
  private readonly service = inject(BellSchedulesService);
  protected readonly id = inject<{ id?: number }>(MODAL_OVERLAY_DATA).id;
  protected readonly messages = messages;

  private readonly timetable = injectTimetable();
  private readonly periods = resource({ loader: () => this.periodsService.fetchAll() });
  /** The options of the selects. The editor works without them. */
  protected readonly references = {
    isLoading: () => this.timetable.source.isLoading() || this.periods.isLoading(),
    isFirstLoad: () => [this.timetable.source.status(), this.periods.status()].includes('loading'),
    error: () => this.timetable.source.error() ?? this.periods.error(),
    reload: () => [this.timetable.source.reload(), this.periods.reload()],
  };
  protected readonly shortCodes = computed(() =>
    this.periods.hasValue() ? this.periods.value().map(({ shortCode }) => shortCode) : [],
  );
  protected readonly termOptions = computed(() =>
    this.timetable.terms().map(({ id, title }) => ({ label: title, value: id })),
  );

  protected readonly fields = signal(toFields());
  protected readonly overlappingDays = computed(() => {
    const others = this.timetable.schedules().filter(({ id }) => id !== this.id);
    return clashingDays(this.fields(), others) as Weekday[];
  });
  protected readonly scheduleForm = form(this.fields, schedule => {
    requiredText(schedule.name);
    applyEach(schedule.periods, period => {
      requiredText(period.shortCode);
      requiredText(period.periodName);
      requiredText(period.startTime);
      requiredText(period.endTime);
      endAfterStart(period);
    });
    validate(schedule.days, ({ value }) => (value().length ? undefined : { kind: 'required' }));
    validate(schedule, () =>
      this.overlappingDays().length ? { kind: 'overlappingDaysByTerm' } : undefined,
    );
  });

  protected readonly crud = injectRecordEditor<BellSchedule>({
    form: this.scheduleForm,
    service: this.service,
    messages,
    onSetForm: schedule => this.fields.set(toFields(schedule)),
    save: loaded => {
      const { termIds, ...fields } = this.fields();
      const known = [...this.timetable.terms(), ...(loaded?.terms ?? [])];
      return this.service.upsert({
        ...fields,
        id: loaded?.id ?? 0,
        terms: termIds.map(id => ({ id, title: known.find(term => term.id === id)?.title ?? '' })),
        overrideDates: loaded?.overrideDates ?? [],
      });
    },
  });

  constructor() {
    void this.crud.init(this.id);
  }

  protected updateActiveDays(days: readonly Weekday[]): void {
    const field = this.scheduleForm.days();
    field.value.set([...days]);
    field.markAsTouched();
  }
}
