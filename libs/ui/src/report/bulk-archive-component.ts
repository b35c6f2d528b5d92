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
    <sl-btn variant="text" size="small" icon="sl-archive" [loading]="isPending()" (pressed)="run()">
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
  /** Begins with the press, because a second one would ask again while the question loads. */
  protected readonly isPending = signal(false);
  private readonly isConfirmed = signal(false);

  protected async run(): Promise<void> {
    this.isPending.set(true);
    this.isConfirmed.set(false);
    try {
      await this.archiveSelection();
    } finally {
      this.isPending.set(false);
    }
  }

  private async archiveSelection(): Promise<void> {
    const selection = this.selection();
    const table = this.table();
    const isArchived = await selection.runOnSelection({
      heading: this.heading(),
      message: this.message,
      confirmLabel: RowActionMessages.ARCHIVE,
      failure: BulkArchiveMessages.ERROR,
      run: rows => {
        this.isConfirmed.set(true);
        return this.archive()(rows);
      },
    });
    // Only a failure keeps the selection, for another try.
    if (this.isConfirmed() && !isArchived) return;
    if (isArchived) this.snackBar.success(BulkArchiveMessages.SUCCESS);
    selection.clearSelection();
    table.reload();
  }
}
