import { Component, computed, booleanAttribute, input, output } from '@angular/core';
import { SlAutofocusDirective } from '../autofocus/sl-autofocus-directive.ts';
import { SlBtnComponent } from '../button/sl-btn-component.ts';
import { protectChanges } from '../leave/protect-changes.ts';
import { SlScrollBoxComponent } from '../list/sl-scroll-box-component.ts';
import { injectErrorDownload, toRecordError } from './inject-error-download.ts';
import { UploadErrorMessages } from './list-uploader-messages.ts';
import type { UploadErrorRow } from './upload-fields.ts';

export interface UploadSummaryRow {
  readonly label: string;
  readonly metric: string;
  /** Marks a count of errors, which is shown only if there are any. */
  readonly isError?: boolean;
}

/** The result of an import: the counts, and the rows that were not imported. */
@Component({
  selector: 'sl-list-uploader-summary',
  imports: [SlAutofocusDirective, SlBtnComponent, SlScrollBoxComponent],
  templateUrl: './list-uploader-summary-component.html',
  styleUrl: './list-uploader-summary-component.css',
})
export class ListUploaderSummaryComponent {
  readonly rowsWithErrors = input<readonly UploadErrorRow[]>([]);
  readonly headers = input<readonly string[]>([]);
  readonly summaryRows = input<readonly UploadSummaryRow[]>([]);
  readonly message = input('');
  readonly showButton = input(true, { transform: booleanAttribute });
  /** The number to add to a `recordIndex` to get the row's number in the file. */
  readonly errorOffset = input(0);

  readonly closeSummary = output();

  protected readonly download = injectErrorDownload();
  protected readonly successRows = computed(() => this.summaryRows().filter(row => !row.isError));
  protected readonly errorRows = computed(() => this.summaryRows().filter(row => row.isError));
  protected readonly messages = UploadErrorMessages;

  constructor() {
    // The rows with errors are stored nowhere else.
    protectChanges(() => this.rowsWithErrors().length > 0 && !this.download.isSaved(), {
      question: () => UploadErrorMessages.NOT_DOWNLOADED,
    });
  }

  protected downloadXlsx(): Promise<void> {
    return this.download.save('xlsx', this.headers(), this.rowsWithErrors().map(toRecordError));
  }
}
