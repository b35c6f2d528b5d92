import { Component, computed, inject, signal } from '@angular/core';
import { FormField, form, validate } from '@angular/forms/signals';
import { fromDate } from '#domain/date/proto-date-converters.ts';
import { isSyncedTerm, termsOverlap } from '#domain/schedule/term-dates.ts';
import { shareWeekday } from '#domain/schedule/clashing-days.ts';
import type { Term } from '#generated/term';
import { SystemAlertComponent } from '#ui/alert/system-alert-component.ts';
import { SlCrudFormActionsComponent } from '#ui/crud-form/sl-crud-form-actions-component.ts';
import { FormDateRangeComponent } from '#ui/date/form-date-range-component.ts';
import { FormErrorComponent } from '#ui/form/form-error-component.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { requiredText } from '#ui/form/required-text.ts';
import { SlFailureComponent } from '#ui/load-status/sl-failure-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { MODAL_OVERLAY_DATA } from '#ui/overlay/modal-overlay-config.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { injectRecordEditor } from '../inject-record-editor.ts';
import { injectTimetable } from '../inject-timetable.ts';
import { TermsService } from '../../terms-service.ts';
import { BsTermsMessages as messages } from './bs-terms-messages.ts';

/** Edits a term's name and bell schedules. Its code and dates come from the SIS. */
@Component({
  selector: 'sl-sm-bs-terms-edit',
  imports: [
    FormDateRangeComponent,
    FormErrorComponent,
    FormField,
    FormSelectComponent,
    FormTextInputComponent,
    SlCrudFormActionsComponent,
    SlFailureComponent,
    SlLoadStatusComponent,
    SlOverlayPrimaryComponent,
    SystemAlertComponent,
  ],
  templateUrl: './bs-terms-edit-component.html',
  styleUrl: '../bs-editor.css',
  styles: `
    .name {
      display: grid;
      grid-template-columns: 9rem minmax(0, 1fr);
      align-items: start;
      gap: 0.75rem;
    }
  `,
})
export class BsTermsEditComponent {
  private readonly service = inject(TermsService);
  protected readonly id = inject<{ id?: number }>(MODAL_OVERLAY_DATA).id;
  protected readonly messages = messages;
  protected readonly timetable = injectTimetable();

  private readonly fields = signal({ title: '', bellScheduleIds: [] as number[] });
  protected readonly termForm = form(this.fields, term => {
    requiredText(term.title);
    validate(term, () => (this.overlappingTerms() ? { kind: 'overlappingTerms' } : undefined));
    validate(term, () => (this.overlappingDays() ? { kind: 'overlappingDays' } : undefined));
  });

  protected readonly crud = injectRecordEditor<Term>({
    form: this.termForm,
    service: this.service,
    messages,
    onSetForm: term =>
      this.fields.set({
        title: term?.title ?? '',
        bellScheduleIds: term?.bellSchedules.map(({ id }) => id) ?? [],
      }),
    save: loaded => {
      if (!loaded) return this.service.create({ ...this.fields(), id: 0, sourcedId: '' });
      const { id, sourcedId, startDate, endDate } = loaded;
      return this.service.update({ ...this.fields(), id, sourcedId, startDate, endDate });
    },
  });

  protected readonly isSynced = computed(() => isSyncedTerm(this.crud.record() ?? { status: '' }));
  protected readonly shortCode = computed(() => this.crud.record()?.sourcedId ?? '');
  protected readonly shortCodeOptions = computed(() =>
    this.shortCode() ? [{ label: this.shortCode(), value: this.shortCode() }] : [],
  );
  protected readonly dates = computed(() => {
    const { startDate, endDate } = this.crud.record() ?? {};
    return startDate && endDate ? { start: fromDate(startDate), end: fromDate(endDate) } : null;
  });
  protected readonly scheduleOptions = computed(() =>
    this.timetable.schedules().map(({ id, name }) => ({ label: name, value: id })),
  );

  protected readonly overlappingTerms = computed((): boolean => {
    const term = this.crud.record();
    return (
      !!term &&
      this.timetable.terms().some(other => other.id !== term.id && termsOverlap(term, other))
    );
  });
  protected readonly overlappingDays = computed((): boolean =>
    shareWeekday(
      this.timetable.schedules().filter(({ id }) => this.fields().bellScheduleIds.includes(id)),
    ),
  );

  constructor() {
    void this.crud.init(this.id);
  }
}
