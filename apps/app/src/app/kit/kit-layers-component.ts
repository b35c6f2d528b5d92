import { Component, inject } from '@angular/core';
import { SystemAlertComponent, SystemAlertSnackBarService } from '#ui/alert';
import { SystemAlertModalService, SystemAlertModalType } from '#ui/alert-modal';
import { SlBtnComponent } from '#ui/button';
import { type ConfirmationDialogData, SlConfirmationDialogComponent } from '#ui/dialog';
import { OverlayHost } from '#ui/layer';
import { ModalOverlayService, SlOverlayPrimaryComponent } from '#ui/overlay';
import { BottomSheetService, SlBottomSheetComponent } from '#ui/sheet';
import { SlSuccessDialogService } from '#ui/success';
import { SlAdvancedTooltipComponent } from '#ui/tooltip';

@Component({
  imports: [SlOverlayPrimaryComponent],
  template: `<sl-overlay-primary overlayTitle="Edit pass type">Its fields</sl-overlay-primary>`,
})
class KitOverlayComponent {}

@Component({
  imports: [SlBottomSheetComponent],
  template: `<sl-bottom-sheet title="Pass type">Restroom, Library</sl-bottom-sheet>`,
})
class KitSheetComponent {}

const ARCHIVE: ConfirmationDialogData = {
  text: { description: 'Archive 3 people?', deleteBtn: 'Archive' },
};

@Component({
  selector: 'sl-kit-layers',
  imports: [SlAdvancedTooltipComponent, SlBtnComponent, SystemAlertComponent],
  template: `
    <sl-system-alert type="default" message="Roster sync runs every night at 2:00 am." />
    <sl-system-alert type="success" message="Registration is open." dismissable />
    <sl-system-alert type="warning" message="Registration closes on Friday." />
    <sl-system-alert
      type="error"
      message="4 rows could not be imported."
      buttonText="Show errors"
    />
    <div>
      <sl-btn variant="outlined" (pressed)="snackBar.success('Hall pass started successfully')">
        Success
      </sl-btn>
      <sl-btn variant="outlined" (pressed)="snackBar.warning('FlexTime closes in 5 minutes')">
        Warning
      </sl-btn>
      <sl-btn variant="outlined" (pressed)="snackBar.error('Failed to end hall pass')">
        Error
      </sl-btn>
    </div>
    <div>
      <sl-btn variant="outlined" (pressed)="ask()">Question</sl-btn>
      <sl-btn variant="outlined" (pressed)="confirm()">Confirmation</sl-btn>
      <sl-btn variant="outlined" (pressed)="overlays.open(KitOverlayComponent)">Overlay</sl-btn>
      <sl-btn variant="outlined" (pressed)="sheets.open(KitSheetComponent)">Sheet</sl-btn>
      <sl-btn variant="outlined" (pressed)="success.open()">Success screen</sl-btn>
    </div>
    <div>
      <sl-btn variant="text" tooltip="The pass has ended by itself">Point at me</sl-btn>
      <sl-advanced-tooltip
        [data]="[
          ['Started', '10:36 am'],
          ['Ended', '10:41 am'],
        ]"
      />
    </div>
  `,
  styleUrl: './kit-section.css',
})
export class KitLayersComponent {
  private readonly alertModal = inject(SystemAlertModalService);
  private readonly layers = inject(OverlayHost);
  protected readonly KitOverlayComponent = KitOverlayComponent;
  protected readonly KitSheetComponent = KitSheetComponent;
  protected readonly overlays = inject(ModalOverlayService);
  protected readonly sheets = inject(BottomSheetService);
  protected readonly success = inject(SlSuccessDialogService);
  protected readonly snackBar = inject(SystemAlertSnackBarService);

  protected ask(): void {
    void this.alertModal.open({
      modalType: SystemAlertModalType.WARNING,
      heading: 'Hall pass request',
      message: 'Approve this pass for the next 10 minutes?',
      detailedMessage: [
        ['Student', 'Kofi Mensah'],
        ['Hall pass', 'Restroom'],
      ],
      closeBtn: 'Deny',
      confirmActionBtn: 'Approve',
    });
  }

  protected confirm(): void {
    this.layers.openDialog(SlConfirmationDialogComponent, { data: ARCHIVE });
  }
}
