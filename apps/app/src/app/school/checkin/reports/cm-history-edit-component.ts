import { Component, computed, inject, resource, signal } from '@angular/core';
import { FormField, form, required, validate } from '@angular/forms/signals';
import { checkinTimeError } from '#domain/checkin/checkin-rules.ts';
import { fromDateTime, toDateTime } from '#domain/date/proto-date-converters.ts';
import { ReportType } from '#domain/report/report-type.ts';
import type { Checkin, EditableCheckin } from '#generated/checkin';
import { SystemAlertComponent } from '#ui/alert/system-alert-component.ts';
import { SlCrudFormActionsComponent } from '#ui/crud-form/sl-crud-form-actions-component.ts';
import { MomentFieldsComponent } from '#ui/date/moment-fields-component.ts';
import { joinMoment, toMomentDraft } from '#ui/date/moment-draft.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { MODAL_OVERLAY_DATA } from '#ui/overlay/modal-overlay-config.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { createRecordEditor } from '#app/shared/reports/create-record-editor.ts';
import { readRowAgain } from '#app/shared/reports/read-row-again.ts';
import { CheckinMessages } from '../checkin-messages.ts';
import { CheckinService } from '../checkin-service.ts';
import { CheckinManagerReportsService } from './checkin-manager-reports-service.ts';
import { CheckinReportsMessages as Messages } from './checkin-reports-messages.ts';

const toCheckinForm = ({ reasonId, checkinTime }: Checkin) => ({
  reasonId,
  moment: toMomentDraft(fromDateTime(checkinTime!)),
});

/** Edits the reason and time of one check-in. Closes with SUBMIT and the saved record. */
@Component({
  selector: 'sl-cm-history-edit',
  imports: [
    FormField,
    FormSelectComponent,
    MomentFieldsComponent,
    SlCrudFormActionsComponent,
    SlLoadStatusComponent,
    SlOverlayPrimaryComponent,
    SystemAlertComponent,
  ],
  template: `
    <sl-overlay-primary
      size="auto"
      [overlayTitle]="messages.EDIT_TITLE"
      [overlaySubtitle]="record.person?.displayName ?? ''"
    >
      <form id="cm-history-form" novalidate (submit)="$event.preventDefault(); crud.submit()">
        @if (crud.formState() === 'invalid') {
          <sl-system-alert type="error" [message]="messages.EDIT_FORM_ERROR" />
        }
        <sl-load-status failureOnly [source]="reasons" [failed]="reasonsFailed" />
        <sl-form-select
          searchable
          [placeholder]="messages.REASON"
          [options]="options()"
          [loading]="reasons.isLoading()"
          [formField]="fields.reasonId"
        />
        <sl-moment-fields
          class="pair"
          [dateLabel]="messages.EDIT_DATE"
          [timeLabel]="messages.EDIT_TIME"
          [moment]="fields.moment"
        />
      </form>
      <ng-template #overlayFooter>
        <sl-crud-form-actions formId="cm-history-form" [crud]="crud" [canDelete]="false" />
      </ng-template>
    </sl-overlay-primary>
  `,
})
export class CmHistoryEditComponent {
  private readonly checkins = inject(CheckinService);
  private readonly reports = inject(CheckinManagerReportsService).reports;
  private readonly row = inject<EditableCheckin>(MODAL_OVERLAY_DATA);
  protected readonly record = this.row.checkin!;

  protected readonly messages = Messages;
  protected readonly reasonsFailed = CheckinMessages.REASONS_FAILED;
  protected readonly reasons = resource({ loader: () => this.checkins.getReasons(true) });
  /** The record's own reason stays among the options, even if it was switched off or deleted. */
  protected readonly options = computed(() => {
    const reasons = this.reasons.hasValue() ? this.reasons.value() : [];
    const own = { id: this.record.reasonId, name: this.record.reasonName };
    const all = reasons.some(({ id }) => id === own.id) ? reasons : [own, ...reasons];
    return all.map(({ id, name }) => ({ label: name, value: id }));
  });

  private readonly value = signal(toCheckinForm(this.record));
  protected readonly fields = form(this.value, path => {
    required(path.moment.date);
    required(path.moment.time);
    validate(path.moment.time, ({ valueOf }) => {
      const time = joinMoment(valueOf(path.moment));
      const { checkoutTime } = this.record;
      const checkout = checkoutTime && fromDateTime(checkoutTime);
      const message = time && checkinTimeError(time, new Date(), checkout);
      return message ? { kind: 'time', message } : undefined;
    });
  });

  protected readonly crud = createRecordEditor(this.row, {
    failed: Messages.EDIT_FAILED,
    form: this.fields,
    onSetForm: ({ checkin }) => this.value.set(toCheckinForm(checkin!)),
    readAgain: () =>
      readRowAgain(this.reports, 'editableCheckin', {
        type: ReportType.CHECKIN,
        person: this.record.person,
        time: this.record.checkinTime,
        isWanted: ({ checkin }) => checkin?.id === this.record.id,
      }),
    update: ({ checkin }) => this.save(checkin!),
  });

  private save({ $typeName, $unknown, reason, ...stored }: Checkin): Promise<EditableCheckin> {
    const { reasonId, moment } = this.value();
    return this.checkins.updateCheckin({
      ...stored,
      reasonId,
      reasonName: this.options().find(({ value }) => value === reasonId)?.label ?? '',
      checkinTime: toDateTime(joinMoment(moment)!),
    });
  }
}
