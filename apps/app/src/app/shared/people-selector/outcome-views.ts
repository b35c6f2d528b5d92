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

/** They load with the selector: what was done must be told even if the connection goes right after. */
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

  /** Ends when the dialog has closed; without a result where no button was pressed. */
  openDialog(data: PeopleSelectorDialogData): Promise<PeopleSelectorDialogResult | undefined> {
    const dialog = this.host.openDialog<PeopleSelectorDialogResult>(
      PeopleSelectorResultDialogComponent,
      { data, disableClose: true, role: 'alertdialog' },
    );
    return firstValueFrom(dialog.closed, { defaultValue: undefined });
  }

  /** Answers the hashes of the refused people whom the user picked. */
  async openSummary(data: PeopleSelectorSummaryData): Promise<readonly string[]> {
    const summary = this.overlays.open<string[]>(PeopleSelectorSummaryComponent, {
      data,
      disposeOnNavigation: false,
    });
    return (await firstValueFrom(summary.afterClosed, { defaultValue: undefined }))?.data ?? [];
  }
}
