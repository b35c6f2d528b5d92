import { Component, computed, inject, signal, viewChild } from '@angular/core';
import { lastValueFrom, tap } from 'rxjs';
import type { ImportBehaviorsResponse } from '#generated/pbis';
import { SystemAlertComponent } from '#ui/alert/system-alert-component.ts';
import { SlAutofocusDirective } from '#ui/autofocus/sl-autofocus-directive.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { failureReason } from '#ui/failure/failure-reason.ts';
import { SlFileInputComponent } from '#ui/file-input/sl-file-input-component.ts';
import { ListUploadState } from '#ui/list-uploader/list-upload-state.ts';
import { ListUploaderSummaryComponent } from '#ui/list-uploader/list-uploader-summary-component.ts';
import {
  type UploadErrorRow,
  UploadFields,
  type UploadRow,
} from '#ui/list-uploader/upload-fields.ts';
import { XlsListUploaderComponent } from '#ui/list-uploader/xls-list-uploader-component.ts';
import { MODAL_OVERLAY_DATA } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayRef } from '#ui/overlay/modal-overlay-ref.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { SlSpinnerComponent } from '#ui/spinner/sl-spinner-component.ts';
import { StreamManager } from '#ui/stream-manager/stream-manager.ts';
import { AppConfigService } from '#app/core/config/app-config-service.ts';
import { BEHAVIOR_RECORDS_CHANGED, BmService } from '../bm-service.ts';
import { BehaviorImportMessages as messages } from './import-messages.ts';
import { checkImportRows, givesRecords, toBulkPerson } from './import-rows.ts';

/** Assigns one behavior or consequence type to the people in a spreadsheet. */
@Component({
  selector: 'sl-behavior-import-overlay',
  imports: [
    SlAutofocusDirective,
    ListUploaderSummaryComponent,
    SlBtnComponent,
    SlFileInputComponent,
    SlOverlayPrimaryComponent,
    SlSpinnerComponent,
    SystemAlertComponent,
    XlsListUploaderComponent,
  ],
  templateUrl: './behavior-import-overlay-component.html',
  styleUrl: '../editor.css',
})
export class BehaviorImportOverlayComponent {
  private readonly bm = inject(BmService);
  private readonly data = inject<{ type: string; id: number }>(MODAL_OVERLAY_DATA);
  private readonly failures = inject(FailureService);
  private readonly streams = inject(StreamManager);
  protected readonly overlay = inject(ModalOverlayRef);
  protected readonly uploader = viewChild(XlsListUploaderComponent);

  protected readonly messages = messages;
  protected readonly helpUrl = inject(AppConfigService).getValue('helpCenterUrl');
  protected readonly checkRows = checkImportRows;
  protected readonly fields = [
    UploadFields.email,
    UploadFields.studentId,
    { ...UploadFields.count, required: false },
  ];
  protected readonly state = signal<ListUploadState>(ListUploadState.SETUP);
  protected readonly file = signal<File | undefined>(undefined);
  protected readonly columns = signal<readonly ({ name: string } | undefined)[]>([]);
  protected readonly headers = computed(() => this.columns().map(field => field?.name ?? ''));
  protected readonly hasHeaders = signal(false);
  protected readonly failure = signal('');
  protected readonly outcome = signal({ created: 0, skipped: 0, errors: [] as UploadErrorRow[] });
  protected readonly summaryRows = computed(() => [
    { label: messages.TOTAL_CREATED, metric: String(this.outcome().created) },
    { label: messages.TOTAL_SKIPPED, metric: String(this.outcome().skipped) },
  ]);

  protected async start(rows: readonly UploadRow[]): Promise<void> {
    if (this.state() !== ListUploadState.SETUP) return;
    const removed = this.uploader()?.removedRows() ?? [];
    const sent = rows.filter(givesRecords);
    const unsent = removed.length + rows.length - sent.length;
    const show = (report: ImportBehaviorsResponse) => {
      const { totalCreated, totalSkipped, progress, error } = report;
      const refused = error.flatMap(({ index, message }) => {
        const row = sent[index];
        return row ? { row, errors: message, recordIndex: row.source.index } : [];
      });
      this.outcome.update(({ errors }) => ({
        created: totalCreated,
        skipped: totalSkipped + unsent,
        errors: refused.length ? [...removed, ...refused] : errors,
      }));
      if (progress === 1) this.state.set(ListUploadState.SUMMARY);
    };

    this.outcome.set({ created: 0, skipped: unsent, errors: [...removed] });
    this.state.set(ListUploadState.UPLOADING);
    const { type, id } = this.data;
    try {
      const reports = this.bm.importBehaviors({
        ...(type === 'consequence' ? { consequenceId: id } : { behaviorId: id }),
        people: sent.map(toBulkPerson),
      });
      await lastValueFrom(reports.pipe(tap(show)), { defaultValue: undefined });
    } catch (error) {
      this.failures.report(error);
      const reason = failureReason(error) || (error instanceof Error ? error.message : '');
      this.failure.set(`${messages.FILE_PARSE_ERROR_MSG} ${reason}`);
    }
    this.state.set(ListUploadState.SUMMARY);
    void this.streams.restartStreams(BEHAVIOR_RECORDS_CHANGED);
  }

  protected reset(): void {
    this.file.set(undefined);
    this.failure.set('');
    this.state.set(ListUploadState.SETUP);
  }
}
