import { Component, inject, signal, viewChild } from '@angular/core';
import { SlBtnComponent } from '#ui/button';
import { FailureService } from '#ui/failure';
import {
  ListUploaderSummaryComponent,
  type UploadErrorRow,
  UploadFields,
  type UploadRow,
  type UploadSummaryRow,
  XlsListUploaderComponent,
} from '#ui/list-uploader';
import { ModalOverlayActionType, ModalOverlayRef, SlOverlayPrimaryComponent } from '#ui/overlay';
import { UserListImportMessages as messages } from '../user-list-messages.ts';
import { UserListImportService } from './user-list-import-service.ts';

interface Summary {
  readonly counts: readonly UploadSummaryRow[];
  readonly failed: readonly UploadErrorRow[];
}

/** Makes user lists of a spreadsheet. */
@Component({
  selector: 'sl-user-list-import',
  imports: [
    ListUploaderSummaryComponent,
    SlBtnComponent,
    SlOverlayPrimaryComponent,
    XlsListUploaderComponent,
  ],
  providers: [UserListImportService],
  template: `
    <sl-overlay-primary [overlayTitle]="messages.TITLE">
      @if (summary(); as summary) {
        <sl-list-uploader-summary
          [summaryRows]="summary.counts"
          [rowsWithErrors]="summary.failed"
          [headers]="headers()"
          [errorOffset]="hasHeaders() ? 2 : 1"
          (closeSummary)="close()"
        />
      } @else {
        <p>{{ messages.EXPLANATION }}</p>
        <input #picker type="file" hidden accept=".xlsx,.xls,.csv" (change)="pick(picker)" />
        <div class="actions">
          <sl-btn
            [variant]="file() ? 'outlined' : 'filled'"
            icon="sl-file"
            (pressed)="picker.click()"
          >
            {{ messages.CHOOSE }}
          </sl-btn>
          @if (file()) {
            <sl-btn [loading]="isImporting()" (pressed)="uploader()?.triggerSubmit()">
              {{ messages.IMPORT }}
            </sl-btn>
          }
        </div>
        <sl-xls-list-uploader
          hideNavItem
          allowDuplicateRows
          [fields]="fields"
          [file]="file()"
          (headersChanged)="nameColumns($event)"
          (firstRowHeaders)="hasHeaders.set($event)"
          (listSubmitted)="import($event)"
        />
      }
    </sl-overlay-primary>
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
export class UserListImportComponent {
  private readonly overlay = inject(ModalOverlayRef);
  private readonly service = inject(UserListImportService);
  private readonly failures = inject(FailureService);
  protected readonly uploader = viewChild(XlsListUploaderComponent);

  protected readonly messages = messages;
  protected readonly fields = [UploadFields.listTitle, UploadFields.studentId, UploadFields.email];
  protected readonly file = signal<File | undefined>(undefined);
  protected readonly headers = signal<readonly string[]>([]);
  protected readonly hasHeaders = signal(false);
  protected readonly isImporting = signal(false);
  protected readonly summary = signal<Summary | undefined>(undefined);

  protected pick(picker: HTMLInputElement): void {
    this.file.update(before => picker.files?.[0] ?? before);
    // Else the same file, once corrected, could not be chosen again.
    picker.value = '';
  }

  protected nameColumns(columns: readonly ({ readonly name: string } | undefined)[]): void {
    this.headers.set(columns.map(field => field?.name ?? ''));
  }

  protected async import(rows: readonly UploadRow[]): Promise<void> {
    const removed = this.uploader()!.removedRows();
    this.isImporting.set(true);
    try {
      const { created, failed } = await this.service.import(rows);
      this.summary.set({
        counts: [
          { label: messages.CREATED, metric: String(created) },
          { label: messages.ADDED, metric: String(rows.length - failed.length) },
        ],
        failed: [...removed, ...failed].sort((a, b) => a.recordIndex - b.recordIndex),
      });
    } catch (error) {
      this.failures.show(messages.ERROR, error);
    } finally {
      this.isImporting.set(false);
    }
  }

  protected close(): void {
    this.overlay.close(ModalOverlayActionType.CLOSE);
  }
}
