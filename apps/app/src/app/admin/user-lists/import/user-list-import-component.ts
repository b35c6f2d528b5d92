/*
 * Wraps the generic spreadsheet import for user lists. The import component reads the file and
 * calls the save function with its rows; the service does the work, and its result is turned into
 * counts and failed rows for display. When the import reports that it is finished, the overlay
 * closes.
 */
import { Component, inject } from '@angular/core';
import {
  SpreadsheetImportComponent,
  type SpreadsheetImportResult,
} from '#ui/list-uploader/spreadsheet-import-component.ts';
import { UploadFields, type UploadRow } from '#ui/list-uploader/upload-fields.ts';
import { ModalOverlayActionType } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayRef } from '#ui/overlay/modal-overlay-ref.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { formatCount } from '#ui/text/format-count.ts';
import { UserListImportMessages as messages } from '../user-list-messages.ts';
import { UserListImportService } from './user-list-import-service.ts';

/** Creates user lists from a spreadsheet. */
@Component({
  selector: 'sl-user-list-import',
  imports: [SlOverlayPrimaryComponent, SpreadsheetImportComponent],
  providers: [UserListImportService],
  template: `
    <sl-overlay-primary [overlayTitle]="messages.TITLE" [isChanged]="import.isChanged()">
      <sl-spreadsheet-import
        #import
        [fields]="fields"
        [texts]="texts"
        [save]="save"
        (finished)="close()"
      />
    </sl-overlay-primary>
  `,
})
export class UserListImportComponent {
  private readonly overlay = inject(ModalOverlayRef);
  private readonly service = inject(UserListImportService);

  protected readonly messages = messages;
  /**
   * The columns offered for matching: the list's title, and two ways to identify a person.
   */
  protected readonly fields = [UploadFields.listTitle, UploadFields.studentId, UploadFields.email];
  protected readonly texts = {
    explanation: messages.EXPLANATION,
    choose: messages.CHOOSE,
    submit: messages.IMPORT,
    failed: messages.ERROR,
  };

  /**
   * An arrow function, because the template passes it on as a value and it still needs this
   * component.
   */
  protected readonly save = async (
    rows: readonly UploadRow[],
  ): Promise<SpreadsheetImportResult> => {
    const { created, failed } = await this.service.import(rows);
    // The service reports a row as failed at most once, so the difference is the number of rows
    // that worked: 10 rows with 3 failures give 7.
    const counts = [
      { label: messages.CREATED, metric: formatCount(created) },
      { label: messages.ADDED, metric: formatCount(rows.length - failed.length) },
    ];
    return { counts, failed };
  };

  protected close(): void {
    this.overlay.close(ModalOverlayActionType.CLOSE);
  }
}
