import { Component, inject, signal } from '@angular/core';
import { FormField, form, required, validate } from '@angular/forms/signals';
import { startOfMinute } from 'date-fns';
import { ConsequenceStatus, completionTimeOf } from '#domain/behavior/consequence-rules.ts';
import { fromDateTime, toDateTime } from '#domain/date/proto-date-converters.ts';
import { plainMessage } from '#domain/type/plain-message.ts';
import { ReportType } from '#domain/report/report-type.ts';
import type { Consequence, EditableConsequence } from '#generated/pbis';
import { SlCrudFormActionsComponent } from '#ui/crud-form/sl-crud-form-actions-component.ts';
import { FormDateComponent } from '#ui/date/form-date-component.ts';
import { MomentFieldsComponent } from '#ui/date/moment-fields-component.ts';
import { joinMoment, toMomentDraft } from '#ui/date/moment-draft.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { MODAL_OVERLAY_DATA } from '#ui/overlay/modal-overlay-config.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { createRecordEditor } from '#app/shared/reports/create-record-editor.ts';
import { readRowAgain } from '#app/shared/reports/read-row-again.ts';
import { BmMessages } from '../../bm-messages.ts';
import { BmService } from '../../bm-service.ts';
import { injectConsequenceTypes } from '../../inject-types.ts';
import { InvalidFormAlertComponent } from '../../invalid-form-alert-component.ts';
import { BmReportsMessages } from '../bm-reports-messages.ts';
import { BmReportsService } from '../bm-reports-service.ts';
import { recordTypeOptions } from './record-type-options.ts';

const toDraft = (stored: Consequence) => ({
  typeId: stored.typeId,
  note: stored.notes,
  given: toMomentDraft(stored.issuedAt && fromDateTime(stored.issuedAt)),
  completed: toMomentDraft(completionTimeOf(stored)),
  due: stored.completeBy ? fromDateTime(stored.completeBy) : null,
});

/** Edits a recorded consequence. Clearing its completion time reactivates it. */
@Component({
  selector: 'sl-bm-reports-consequence-edit',
  imports: [
    FormDateComponent,
    FormField,
    FormSelectComponent,
    FormTextInputComponent,
    InvalidFormAlertComponent,
    MomentFieldsComponent,
    SlCrudFormActionsComponent,
    SlLoadStatusComponent,
    SlOverlayPrimaryComponent,
  ],
  templateUrl: './bm-reports-consequence-edit-component.html',
  styleUrl: '../../editor.css',
})
export class BmReportsConsequenceEditComponent {
  private readonly bm = inject(BmService);
  private readonly reports = inject(BmReportsService).reports;
  private readonly row = inject<EditableConsequence>(MODAL_OVERLAY_DATA);
  protected readonly stored = this.row.consequence!;
  protected readonly types = injectConsequenceTypes();

  protected readonly messages = { ...BmMessages, ...BmReportsMessages };
  protected readonly typeOptions = recordTypeOptions(this.types.list, this.stored.type);
  private readonly draft = signal(toDraft(this.stored));
  protected readonly fields = form(this.draft, ({ given, completed }) => {
    required(given.date);
    required(given.time);
    required(completed.date, { when: ({ valueOf }) => !!valueOf(completed.time) });
    required(completed.time, { when: ({ valueOf }) => !!valueOf(completed.date) });
    // The completion may be in the same minute, since a warning is complete as soon as it is given.
    validate(completed.time, ({ valueOf }) => {
      const [start, end] = [joinMoment(valueOf(given)), joinMoment(valueOf(completed))];
      const isBefore = start && end && end < startOfMinute(start);
      return isBefore ? { kind: 'invalidTimeComparison' } : undefined;
    });
  });
  protected readonly crud = createRecordEditor(this.row, {
    failed: BmReportsMessages.RECORD_EDIT_ERROR,
    form: this.fields,
    onSetForm: ({ consequence }) => this.draft.set(toDraft(consequence!)),
    readAgain: () =>
      readRowAgain(this.reports, 'editableConsequences', {
        type: ReportType.PBIS_CONS_HISTORY,
        person: this.stored.issuedToPerson,
        time: this.stored.issuedAt,
        isWanted: ({ consequence }) => consequence?.id === this.stored.id,
      }),
    update: row => {
      const { typeId, note, given, completed, due } = this.draft();
      const stored = row.consequence!;
      const isComplete = !!completed.date;
      const consequence = {
        ...plainMessage(stored),
        type: this.types.list().find(({ id }) => id === typeId) ?? stored.type,
        typeId,
        notes: note,
        issuedAt: toDateTime(joinMoment(given)!),
        // "Not completed" is sent as the epoch.
        completedAt: toDateTime(joinMoment(completed) ?? new Date(0)),
        complete: isComplete,
        ...(stored.complete !== isComplete && {
          status: isComplete ? ConsequenceStatus.COMPLETE : ConsequenceStatus.NOT_COMPLETED,
        }),
        completeBy: due ? toDateTime(due) : undefined,
      };
      return this.bm.updateConsequence({ ...plainMessage(row), consequence });
    },
  });
}
