import { Component, inject, signal } from '@angular/core';
import { FormField, form, required } from '@angular/forms/signals';
import { fromDateTime, toDateTime } from '#domain/date/proto-date-converters.ts';
import { plainMessage } from '#domain/type/plain-message.ts';
import { ReportType } from '#domain/report/report-type.ts';
import type { EditablePbisBehavior, PbisBehavior } from '#generated/pbis';
import { SlCrudFormActionsComponent } from '#ui/crud-form/sl-crud-form-actions-component.ts';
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
import { injectBehaviorTypes } from '../../inject-types.ts';
import { InvalidFormAlertComponent } from '../../invalid-form-alert-component.ts';
import { BmReportsMessages } from '../bm-reports-messages.ts';
import { BmReportsService } from '../bm-reports-service.ts';
import { recordTypeOptions } from './record-type-options.ts';

const toDraft = ({ pbisTypeId, message, createdAt }: PbisBehavior) => ({
  typeId: pbisTypeId,
  note: message,
  given: toMomentDraft(createdAt && fromDateTime(createdAt)),
});

/** Edits a recorded behavior. */
@Component({
  selector: 'sl-bm-reports-behavior-edit',
  imports: [
    FormField,
    FormSelectComponent,
    FormTextInputComponent,
    InvalidFormAlertComponent,
    MomentFieldsComponent,
    SlCrudFormActionsComponent,
    SlLoadStatusComponent,
    SlOverlayPrimaryComponent,
  ],
  templateUrl: './bm-reports-behavior-edit-component.html',
  styleUrl: '../../editor.css',
})
export class BmReportsBehaviorEditComponent {
  private readonly bm = inject(BmService);
  private readonly reports = inject(BmReportsService).reports;
  private readonly row = inject<EditablePbisBehavior>(MODAL_OVERLAY_DATA);
  protected readonly stored = this.row.behavior!;
  protected readonly types = injectBehaviorTypes();

  protected readonly messages = { ...BmMessages, ...BmReportsMessages };
  protected readonly typeOptions = recordTypeOptions(this.types.list, this.stored.type);
  private readonly draft = signal(toDraft(this.stored));
  protected readonly fields = form(this.draft, ({ given }) => {
    required(given.date);
    required(given.time);
  });
  protected readonly crud = createRecordEditor(this.row, {
    failed: BmReportsMessages.RECORD_EDIT_ERROR,
    form: this.fields,
    onSetForm: ({ behavior }) => this.draft.set(toDraft(behavior!)),
    readAgain: () =>
      readRowAgain(this.reports, 'editableBehaviors', {
        type: ReportType.PBIS_HISTORY,
        person: this.stored.recipient,
        time: this.stored.createdAt,
        isWanted: ({ behavior }) => behavior?.id === this.stored.id,
      }),
    update: row => {
      const { typeId, note, given } = this.draft();
      const stored = row.behavior!;
      const behavior = {
        ...plainMessage(stored),
        type: this.types.list().find(({ id }) => id === typeId) ?? stored.type,
        pbisTypeId: typeId,
        message: note,
        createdAt: toDateTime(joinMoment(given)!),
      };
      return this.bm.updateBehavior({ ...plainMessage(row), behavior });
    },
  });
}
