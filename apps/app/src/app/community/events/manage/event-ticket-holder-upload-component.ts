/*
 * Turns the rows of a spreadsheet into event tickets. The import component receives the fields,
 * the texts and the save function, and save reports the refused rows back to it. Finishing, going
 * back and closing the overlay all lead to the ticket list, because they share leave.
 */
import { Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import {
  SpreadsheetImportComponent,
  type SpreadsheetImportResult,
} from '#ui/list-uploader/spreadsheet-import-component.ts';
import { UploadFields, type UploadRow } from '#ui/list-uploader/upload-fields.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { EventManageMessages } from './event-manage-messages.ts';
import { EventManagementService } from './event-management-service.ts';
import { EventOverlayPage } from './event-overlay-page.ts';
import { eventOverlayCommands } from './event-overlays.ts';

/** Imports ticket holders and their guests from a spreadsheet. */
@Component({
  selector: 'sl-event-ticket-holder-upload',
  imports: [SlOverlayPrimaryComponent, SpreadsheetImportComponent],
  template: `
    <sl-overlay-primary
      [overlayTitle]="messages.UPLOAD"
      [overlaySubtitle]="eventTitle()"
      [isChanged]="import.isChanged()"
      [backText]="messages.BACK"
      (back)="leave()"
    >
      <sl-spreadsheet-import
        #import
        [fields]="fields"
        [texts]="texts"
        [save]="save"
        (finished)="leave()"
      />
    </sl-overlay-primary>
  `,
})
export default class EventTicketHolderUploadComponent extends EventOverlayPage {
  private readonly router = inject(Router);
  private readonly service = inject(EventManagementService);

  protected readonly fields = [UploadFields.email, UploadFields.studentId, UploadFields.guests];
  protected readonly texts = {
    explanation: EventManageMessages.UPLOAD_HINT,
    choose: EventManageMessages.CHOOSE_FILE,
    submit: EventManageMessages.SUBMIT,
    failed: EventManageMessages.UPLOAD_FAILED,
  };

  /**
   * An arrow function, because the template hands it over as a value and it must keep access to
   * this component.
   */
  protected readonly save = async (
    rows: readonly UploadRow[],
  ): Promise<SpreadsheetImportResult> => {
    // Each row gives one ticket in the same order, which the lookup of errors below relies on.
    // Missing cells become empty strings, and missing guests an empty list.
    const tickets = rows.map(({ email = '', studentId = '', guests = [] }) => ({
      email,
      studentNumber: studentId,
      guests: guests.map(guestName => ({ guestName })),
    }));
    const { errors, successMsg } = await this.service.addEventTickets(this.hash(), tickets);
    const failed = errors.map(({ rowNumber, errorMsg }) => {
      // Row numbers start at one, so an error in row 1 belongs to rows[0]. The record index comes
      // from the row's own source, not from its place in this list.
      const row = rows[rowNumber - 1]!;
      return { row, recordIndex: row.source.index, errors: errorMsg };
    });
    return { message: successMsg, failed };
  };

  /**
   * Goes to the tickets instead of the event. The URL is replaced, so the browser's back button
   * doesn't return to the upload.
   */
  protected override leave(): Promise<boolean> {
    return this.router.navigate(eventOverlayCommands('tickets', this.hash()), { replaceUrl: true });
  }
}
