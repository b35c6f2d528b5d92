import { Component, inject, signal } from '@angular/core';
import { SystemAlertComponent } from '#ui/alert/system-alert-component.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlFixedDirective } from '#ui/fixed/sl-fixed-directive.ts';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';
import {
  type OverlaySuccessData,
  SlOverlaySuccessComponent,
} from '#ui/overlay/sl-overlay-success-component.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import {
  type ModalTableData,
  RtModalTableShellComponent,
} from '#ui/report/rt-modal-table-shell-component.ts';
import { BottomSheetService } from '#ui/sheet/bottom-sheet-service.ts';
import { SlBottomSheetComponent } from '#ui/sheet/sl-bottom-sheet-component.ts';
import { SlSuccessDialogService } from '#ui/success/sl-success-dialog-service.ts';
import { SlAdvancedTooltipComponent } from '#ui/tooltip/sl-advanced-tooltip-component.ts';

@Component({
  imports: [SlOverlayPrimaryComponent],
  template: `<sl-overlay-primary size="auto" overlayTitle="Edit pass type"
    >Its fields</sl-overlay-primary
  >`,
})
class KitOverlayComponent {}

@Component({
  imports: [SlBottomSheetComponent],
  template: `<sl-bottom-sheet title="Pass type"><p>Restroom, Library</p></sl-bottom-sheet>`,
  styles: 'p { padding: 0 1.25rem 1.25rem; }',
})
class KitSheetComponent {}

@Component({
  selector: 'sl-kit-layers',
  imports: [SlAdvancedTooltipComponent, SlBtnComponent, SlFixedDirective, SystemAlertComponent],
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
      <sl-btn variant="outlined" (pressed)="overlays.open(KitOverlayComponent)">Overlay</sl-btn>
      <sl-btn variant="outlined" (pressed)="sheets.open(KitSheetComponent)">Sheet</sl-btn>
      <sl-btn variant="outlined" (pressed)="success.open()">Success screen</sl-btn>
      <sl-btn variant="outlined" (pressed)="celebrate()">Success overlay</sl-btn>
      <sl-btn variant="outlined" (pressed)="showTable()">Table in an overlay</sl-btn>
      <sl-btn variant="outlined" (pressed)="hasBar.set(!hasBar())">Fixed bar</sl-btn>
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
    @if (hasBar()) {
      <div class="bar" slFixed="bottom">2 changes aren't saved yet</div>
    }
  `,
  styleUrl: './kit-section.css',
  styles: `
    .bar {
      padding: 1rem;
      background: var(--sl-bg-raised);
      box-shadow: var(--sl-shadow-2);
    }
  `,
})
export class KitLayersComponent {
  protected readonly KitOverlayComponent = KitOverlayComponent;
  protected readonly KitSheetComponent = KitSheetComponent;
  protected readonly overlays = inject(ModalOverlayService);
  protected readonly sheets = inject(BottomSheetService);
  protected readonly success = inject(SlSuccessDialogService);
  protected readonly snackBar = inject(SystemAlertSnackBarService);
  protected readonly hasBar = signal(false);

  protected celebrate(): void {
    const data: OverlaySuccessData = {
      iconName: 'checkmark',
      message: 'You are registered',
      body: 'See you in the library.',
      buttonText: 'Show my day',
      noAutoClose: true,
    };
    this.overlays.open(SlOverlaySuccessComponent, { data });
  }

  protected showTable(): void {
    const data: ModalTableData<{ name: string }> = {
      data: Array.from({ length: 200 }, (_, index) => ({ name: `Student ${index + 1}` })),
      columnInfo: [{ key: 'name', header: 'Name' }],
      actionInfo: { header: 'Edit' },
      actionIcon: 'sl-edit',
    };
    this.overlays.open(RtModalTableShellComponent, { data });
  }
}
