/*
 * Shows the dashboard of passes and connects its controls to `HpmDashboardService`. The component
 * provides that service itself, so the filters and the stream belong to one dashboard and end with
 * it. Choosing a type writes to a signal of the service, which then computes the list anew, and
 * assigning a pass opens a separate component in an overlay.
 */
import { Component, inject } from '@angular/core';
import { SlBtnComponent } from '#ui/button';
import { ModalOverlayService } from '#ui/overlay';
import { SlCountTileComponent } from '#ui/count-tile';
import { SlNavsearchComponent } from '#ui/search-field';
import { ToggleGroupComponent } from '#ui/toggle-group';
import { HallPassAssignComponent } from './hall-pass-assign-component.ts';
import { HpmDashboardService } from './hpm-dashboard-service.ts';
import { HpmDashboardTableComponent } from './hpm-dashboard-table-component.ts';
import { HpmDashboardMessages } from './hpm-messages.ts';

/** Who is out, and who waits to go. */
@Component({
  selector: 'sl-hpm-dashboard',
  imports: [
    HpmDashboardTableComponent,
    SlBtnComponent,
    SlCountTileComponent,
    SlNavsearchComponent,
    ToggleGroupComponent,
  ],
  providers: [HpmDashboardService],
  templateUrl: './hpm-dashboard-component.html',
  styleUrl: './hpm-dashboard-component.css',
})
export class HpmDashboardComponent {
  private readonly modalOverlay = inject(ModalOverlayService);
  protected readonly dashboard = inject(HpmDashboardService);
  protected readonly messages = HpmDashboardMessages;
  /**
   * The values are those of the service's `showMine` signal.
   */
  protected readonly ownerships = [
    { label: HpmDashboardMessages.ALL_PASSES, value: false },
    { label: HpmDashboardMessages.MY_PASSES, value: true },
  ];

  protected assignHallPass(): void {
    this.modalOverlay.open(HallPassAssignComponent);
  }

  /** Pressing the chosen tile again shows all types. */
  protected toggleType(id: number): void {
    // From no choice, pressing 4 chooses 4, pressing 7 then switches to 7, and pressing 7 again
    // clears the choice.
    this.dashboard.typeId.update(chosen => (chosen === id ? undefined : id));
  }
}
