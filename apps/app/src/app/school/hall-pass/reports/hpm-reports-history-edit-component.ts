import { Component, computed, inject, resource, signal } from '@angular/core';
import { FormField, form, maxLength, required, validate } from '@angular/forms/signals';
import { fromDateTime, toDateTime } from '#domain/date/proto-date-converters.ts';
import { ReportType } from '#domain/report/report-type.ts';
import type { EditableHallPass, HallPass } from '#generated/hall_pass';
import { SystemAlertComponent } from '#ui/alert/system-alert-component.ts';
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
import { HallPassService } from '../hall-pass-service.ts';
import { HpmRecordEditMessages as Messages } from './hpm-reports-messages.ts';
import { HpmReportsService } from './hpm-reports-service.ts';

/** A pass that was never granted has no end. */
const endOf = ({ approvalDate, endedTime }: HallPass) =>
  approvalDate && endedTime && fromDateTime(endedTime);

const toPassForm = (pass: HallPass) => ({
  typeId: pass.typeId,
  note: pass.note,
  start: toMomentDraft(fromDateTime(pass.startDateTime!)),
  end: toMomentDraft(endOf(pass)),
});

/** Edits one pass of the history. Closes with SUBMIT and the saved record. */
@Component({
  selector: 'sl-hpm-reports-history-edit',
  imports: [
    FormField,
    FormSelectComponent,
    FormTextInputComponent,
    MomentFieldsComponent,
    SlCrudFormActionsComponent,
    SlLoadStatusComponent,
    SlOverlayPrimaryComponent,
    SystemAlertComponent,
  ],
  templateUrl: './hpm-reports-history-edit-component.html',
  styleUrl: '../hpm-form.css',
})
export class HpmReportsHistoryEditComponent {
  private readonly hallPasses = inject(HallPassService);
  private readonly reports = inject(HpmReportsService);
  private readonly row = inject<EditableHallPass>(MODAL_OVERLAY_DATA);
  protected readonly pass = this.row.hallPass!;
  protected readonly storedEnd = endOf(this.pass);

  protected readonly messages = Messages;
  protected readonly types = resource({ loader: () => this.reports.getHallPassTypes() });
  /** The pass's own type stays among the options, even if it was deleted. */
  protected readonly typeOptions = computed(() => {
    const types = this.types.hasValue() ? this.types.value() : [];
    const own = { id: this.pass.typeId, name: this.pass.typeInfo?.name ?? '' };
    const all = types.some(({ id }) => id === own.id) ? types : [own, ...types];
    return all.map(({ id, name }) => ({ label: name, value: id }));
  });

  private readonly value = signal(toPassForm(this.pass));
  private readonly start = computed(() => joinMoment(this.value().start));
  private readonly end = computed(() => joinMoment(this.value().end));
  protected readonly passForm = form(this.value, path => {
    const when = () => !!this.storedEnd;
    maxLength(path.note, 180);
    required(path.start.date);
    required(path.start.time);
    required(path.end.date, { when });
    required(path.end.time, { when });
    validate(path.end.time, () =>
      Number(this.end()) <= Number(this.start()) ? { kind: 'invalidTimeComparison' } : undefined,
    );
  });

  protected readonly crud = createRecordEditor(this.row, {
    failed: Messages.SAVE_FAILED,
    form: this.passForm,
    onSetForm: ({ hallPass }) => this.value.set(toPassForm(hallPass!)),
    readAgain: () =>
      readRowAgain(this.reports.reports, 'editableHallPass', {
        type: ReportType.HALL_PASS_HISTORY,
        person: this.pass.recipientPersonView,
        time: this.pass.startDateTime,
        isWanted: ({ hallPass }) => hallPass?.id === this.pass.id,
      }),
    update: ({ hallPass }) => this.save(hallPass!),
  });

  private save({ $typeName, $unknown, ...stored }: HallPass): Promise<EditableHallPass> {
    const { typeId, note } = this.value();
    const end = this.end();
    const types = this.types.hasValue() ? this.types.value() : [];
    return this.hallPasses.updateHallPass({
      ...stored,
      typeId,
      typeInfo: types.find(({ id }) => id === typeId) ?? stored.typeInfo,
      note,
      startDateTime: toDateTime(this.start()!),
      endedTime: end && toDateTime(end),
    });
  }
}
