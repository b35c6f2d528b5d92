import { Component, computed, input, output, signal, viewChild } from '@angular/core';
import { SlBtnComponent } from '../button/sl-btn-component.ts';
import { injectCallRunner } from '../failure/inject-call-runner.ts';
import { FileInputAccept } from '../file-input/file-input-options.ts';
import {
  ListUploaderSummaryComponent,
  type UploadSummaryRow,
} from './list-uploader-summary-component.ts';
import type { ListUploaderField, UploadErrorRow, UploadRow } from './upload-fields.ts';
import { XlsListUploaderComponent } from './xls-list-uploader-component.ts';

export interface SpreadsheetImportTexts {
  readonly explanation: string;
  readonly choose: string;
  readonly submit: string;
  readonly failed: string;
}

/** The result of an import: counts or a sentence, and the rows that were refused. */
export interface SpreadsheetImportResult {
  readonly counts?: readonly UploadSummaryRow[];
  readonly message?: string;
  readonly failed: readonly UploadErrorRow[];
}

/**
 * Takes the user from choosing a spreadsheet to the result of its import. Several rows may name the
 * same person.
 */
@Component({
  selector: 'sl-spreadsheet-import',
  imports: [ListUploaderSummaryComponent, SlBtnComponent, XlsListUploaderComponent],
  template: `
    @if (result(); as result) {
      <sl-list-uploader-summary
        [message]="result.message ?? ''"
        [summaryRows]="result.counts ?? []"
        [rowsWithErrors]="result.failed"
        [headers]="headers()"
        [errorOffset]="hasHeaders() ? 2 : 1"
        (closeSummary)="finished.emit()"
      />
    } @else {
      <p>{{ texts().explanation }}</p>
      <input #picker type="file" hidden [accept]="accept" (change)="pick(picker)" />
      <div class="actions">
        <sl-btn
          icon="sl-file"
          [variant]="file() ? 'outlined' : 'filled'"
          (pressed)="picker.click()"
          >{{ texts().choose }}</sl-btn
        >
        @if (file() && uploader()?.rows()?.length) {
          <sl-btn [loading]="calls.isRunning()" (pressed)="uploader()?.triggerSubmit()">{{
            texts().submit
          }}</sl-btn>
        }
      </div>
      <sl-xls-list-uploader
        hideNavItem
        allowDuplicateRows
        [fields]="fields()"
        [file]="file()"
        (headersChanged)="columns.set($event)"
        (firstRowHeaders)="hasHeaders.set($event)"
        (listSubmitted)="submit($event)"
      />
    }
  `,
  styles: `
    .actions {
      display: flex;
      justify-content: space-between;
      gap: 0.625rem;
      margin: 1rem 0;
    }
  `,
})
export class SpreadsheetImportComponent {
  readonly fields = input.required<readonly ListUploaderField[]>();
  readonly texts = input.required<SpreadsheetImportTexts>();
  readonly save =
    input.required<(rows: readonly UploadRow[]) => Promise<SpreadsheetImportResult>>();
  readonly finished = output();

  protected readonly calls = injectCallRunner();
  protected readonly accept = FileInputAccept.SPREADSHEET;
  protected readonly uploader = viewChild(XlsListUploaderComponent);
  protected readonly file = signal<File | undefined>(undefined);
  protected readonly columns = signal<readonly (ListUploaderField | undefined)[]>([]);
  protected readonly headers = computed(() => this.columns().map(field => field?.name ?? ''));
  protected readonly hasHeaders = signal(false);
  protected readonly result = signal<SpreadsheetImportResult | undefined>(undefined);

  /** Whether a file was chosen but not imported yet. */
  readonly isChanged = computed(() => !!this.file() && !this.result());

  protected pick(picker: HTMLInputElement): void {
    this.file.update(before => picker.files?.[0] ?? before);
    // Otherwise the same file could not be chosen again after a correction.
    picker.value = '';
  }

  protected async submit(rows: readonly UploadRow[]): Promise<void> {
    const removed = this.uploader()!.removedRows();
    const save = async () => {
      const result = await this.save()(rows);
      const failed = [...removed, ...result.failed].sort((a, b) => a.recordIndex - b.recordIndex);
      this.result.set({ ...result, failed });
    };
    await this.calls.run(save, { failed: this.texts().failed });
  }
}
