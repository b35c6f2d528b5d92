import { Service, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { OverlayHost } from '#ui/layer/overlay-host.ts';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';
import type {
  PeopleSelectorDialogData,
  PeopleSelectorDialogResult,
  PeopleSelectorSummaryData,
} from './outcome-data.ts';
import { PeopleSelectorResultDialogComponent } from './outcome/people-selector-result-dialog-component.ts';
import { PeopleSelectorSummaryComponent } from './outcome/people-selector-summary-component.ts';

/**
 * The selector's result views. They load together with it, so that a result can be shown even if
 * the connection is lost.
 */
@Service()
export class OutcomeViews {
  private readonly host = inject(OverlayHost);
  private readonly overlays = inject(ModalOverlayService);
  private readonly snackBar = inject(SystemAlertSnackBarService);

  showSnackbar(text: string): void {
    this.snackBar.success(text);
  }

  showError(text: string): void {
    this.snackBar.error(text);
  }

  /** Resolves when the dialog has closed, to undefined if no button was pressed. */
  openDialog(data: PeopleSelectorDialogData): Promise<PeopleSelectorDialogResult | undefined> {
    const dialog = this.host.openDialog<PeopleSelectorDialogResult>(
      PeopleSelectorResultDialogComponent,
      { data, disableClose: true, role: 'alertdialog' },
    );
    return firstValueFrom(dialog.closed, { defaultValue: undefined });
  }

  /** Resolves to the hashes of the refused people whom the user picked for another try. */
  async openSummary(data: PeopleSelectorSummaryData): Promise<readonly string[]> {
    const summary = this.overlays.open<string[]>(PeopleSelectorSummaryComponent, {
      data,
      disposeOnNavigation: false,
    });
    return (await firstValueFrom(summary.afterClosed, { defaultValue: undefined }))?.data ?? [];
  }
}
