import { Component, inject, input, signal } from '@angular/core';
import { SystemAlertSnackBarService } from '../alert/system-alert-snack-bar-service.ts';
import { SlBtnComponent } from '../button/sl-btn-component.ts';
import type { Selection } from '../selection/create-selection.ts';
import { BulkArchiveMessages, RowActionMessages } from './report-messages.ts';

/** The button of a table's action bar that archives the selected rows after a confirmation. */
@Component({
  selector: 'sl-bulk-archive',
  imports: [SlBtnComponent],
  template: `
    <sl-btn variant="text" size="small" icon="sl-archive" [loading]="isRunning()" (pressed)="run()">
      {{ label }}
    </sl-btn>
  `,
})
export class BulkArchiveComponent<T> {
  private readonly snackBar = inject(SystemAlertSnackBarService);

  readonly selection = input.required<Selection<T>>();
  readonly table = input.required<{ reload(): unknown }>();
  readonly archive = input.required<(rows: readonly T[]) => Promise<unknown>>();
  readonly heading = input<string>(BulkArchiveMessages.HEADING);
  readonly message = input('');

  protected readonly label = RowActionMessages.ARCHIVE;
  protected readonly isRunning = signal(false);

  protected async run(): Promise<void> {
    const selection = this.selection();
    const table = this.table();
    const isArchived = await selection.runOnSelection({
      heading: this.heading(),
      message: this.message(),
      confirmLabel: RowActionMessages.ARCHIVE,
      failure: BulkArchiveMessages.ERROR,
      run: rows => {
        this.isRunning.set(true);
        return this.archive()(rows);
      },
    });
    const hasFailed = this.isRunning() && !isArchived;
    this.isRunning.set(false);
    // Only a failure keeps the selection, for another try.
    if (hasFailed) return;
    if (isArchived) this.snackBar.success(BulkArchiveMessages.SUCCESS);
    selection.clearSelection();
    table.reload();
  }
}
