import { Component, inject, input, signal, viewChild } from '@angular/core';
import { Router } from '@angular/router';
import { SlBtnComponent } from '#ui/button';
import { injectCallRunner } from '#ui/failure';
import {
  ListUploaderSummaryComponent,
  type UploadErrorRow,
  UploadFields,
  type UploadRow,
  XlsListUploaderComponent,
} from '#ui/list-uploader';
import { SlOverlayPrimaryComponent } from '#ui/overlay';
import { EventManageMessages } from './event-manage-messages.ts';
import { EventManagementService } from './event-management-service.ts';
import { eventOverlayCommands } from './event-overlays.ts';

interface Summary {
  readonly message: string;
  readonly failed: readonly UploadErrorRow[];
}

/** Adds ticket holders from a spreadsheet, with their guests. */
@Component({
  selector: 'sl-event-ticket-holder-upload',
  imports: [
    ListUploaderSummaryComponent,
    SlBtnComponent,
    SlOverlayPrimaryComponent,
    XlsListUploaderComponent,
  ],
  template: `
    <sl-overlay-primary [overlayTitle]="messages.UPLOAD" [isChanged]="!!file() && !summary()">
      @if (summary(); as summary) {
        <sl-list-uploader-summary
          [message]="summary.message"
          [rowsWithErrors]="summary.failed"
          [headers]="headers()"
          [errorOffset]="hasHeaders() ? 2 : 1"
          (closeSummary)="close()"
        />
      } @else {
        <p>{{ messages.UPLOAD_HINT }}</p>
        <input #picker type="file" hidden accept=".xlsx,.xls,.csv" (change)="pick(picker)" />
        <div class="actions">
          <sl-btn
            icon="sl-file"
            [variant]="file() ? 'outlined' : 'filled'"
            (pressed)="picker.click()"
            >{{ messages.CHOOSE_FILE }}</sl-btn
          >
          @if (file() && uploader()?.rows()?.length) {
            <sl-btn [loading]="calls.isRunning()" (pressed)="uploader()?.triggerSubmit()">{{
              messages.SUBMIT
            }}</sl-btn>
          }
        </div>
        <sl-xls-list-uploader
          hideNavItem
          allowDuplicateRows
          [fields]="fields"
          [file]="file()"
          (headersChanged)="onHeadersChanged($event)"
          (firstRowHeaders)="hasHeaders.set($event)"
          (listSubmitted)="onSubmit($event)"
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
export default class EventTicketHolderUploadComponent {
  private readonly router = inject(Router);
  private readonly service = inject(EventManagementService);
  protected readonly calls = injectCallRunner();
  protected readonly uploader = viewChild(XlsListUploaderComponent);

  /** The event's context hash, from the route. */
  readonly hash = input.required<string>();

  protected readonly messages = EventManageMessages;
  protected readonly fields = [UploadFields.email, UploadFields.studentId, UploadFields.guests];
  protected readonly file = signal<File | undefined>(undefined);
  protected readonly headers = signal<readonly string[]>([]);
  protected readonly hasHeaders = signal(false);
  protected readonly summary = signal<Summary | undefined>(undefined);

  protected pick(picker: HTMLInputElement): void {
    this.file.update(before => picker.files?.[0] ?? before);
    // Else the same file, once corrected, could not be chosen again.
    picker.value = '';
  }

  protected onHeadersChanged(columns: readonly ({ readonly name: string } | undefined)[]): void {
    this.headers.set(columns.map(field => field?.name ?? ''));
  }

  protected async onSubmit(rows: readonly UploadRow[]): Promise<void> {
    if (!rows.length) return;
    const removed = this.uploader()!.removedRows();
    const tickets = rows.map(({ email = '', studentId = '', guests = [] }) => ({
      email,
      studentNumber: studentId,
      guests: guests.map(guestName => ({ guestName })),
    }));
    const send = async () => {
      const { errors, successMsg } = await this.service.addEventTickets(this.hash(), tickets);
      const failed = errors.map(({ rowNumber, errorMsg }) => ({
        row: rows[rowNumber - 1]!,
        recordIndex: rows[rowNumber - 1]!.source.index,
        errors: errorMsg,
      }));
      this.summary.set({ message: successMsg, failed: [...removed, ...failed] });
    };
    await this.calls.run(send, { failed: this.messages.UPLOAD_FAILED });
  }

  protected close(): void {
    void this.router.navigate(eventOverlayCommands('tickets', this.hash()));
  }
}
