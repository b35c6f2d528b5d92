/*
 * Leads from a dashboard action to its screen, which is the assigner, a routed page, a modal or
 * the self check-in. Permissions aren't checked here, as the action catalog decides what is
 * offered. Self check-in and the kiosk modal are imported on first use, so their promises also
 * reject when that code can't be loaded.
 */
import { Injector, Service, inject } from '@angular/core';
import { Router } from '@angular/router';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { SelectionAssignerOpener } from '#app/shared/selection-assigner/selection-assigner-opener.ts';
import { SelectionAssignerRoutes } from '#app/shared/selection-assigner/selection-assigner-routes.ts';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { SystemAlertModalType } from '#ui/alert-modal/system-alert-modal-data.ts';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';
import { ToolsActionMessages as Messages } from './tools-actions-messages.ts';

/** The tabs of the behavior assigner. */
export type ToolsPbisAction = 'praise' | 'guidance' | 'consequence';

/** Opens the screens for the actions of the dashboards. */
@Service()
export class ToolsActionsService {
  private readonly alerts = inject(SystemAlertModalService);
  private readonly assigner = inject(SelectionAssignerOpener);
  /**
   * Needed for a service whose class is known only after its import, when inject can no longer be
   * called.
   */
  private readonly injector = inject(Injector);
  private readonly overlays = inject(ModalOverlayService);
  private readonly router = inject(Router);
  private readonly sorla = inject(SorlaFacade);

  async openHallpassAssignmentForm(): Promise<void> {
    // Read at the press, so a change of the setting counts without a reload. When passes are off,
    // an alert explains why and the assigner stays closed.
    if (this.sorla.getSetting('PASS_HALLPASS_ENABLE')) {
      await this.assigner.open(SelectionAssignerRoutes.HALL_PASS);
      return;
    }
    await this.alerts.open({
      modalType: SystemAlertModalType.ERROR,
      heading: Messages.PASSES_DISABLED,
      message: Messages.PASSES_DISABLED_MESSAGE,
    });
  }

  /**
   * The tab is passed on as it is, so these names must match the tabs that the assigner knows.
   */
  openPbisTrackingForm(tab: ToolsPbisAction): Promise<void> {
    return this.assigner.open(SelectionAssignerRoutes.BEHAVIOR, { tab });
  }

  openCheckinForm(): Promise<void> {
    return this.assigner.open(SelectionAssignerRoutes.CHECK_IN, { tab: 'checkin' });
  }

  async openSelfCheckin(): Promise<void> {
    const { SelfCheckinService } = await import('#app/tools/student/self-checkin-service.ts');
    await this.injector.get(SelfCheckinService).start();
  }

  async openAssignActivityForm(): Promise<void> {
    // Null empties the overlay outlet in the same navigation, so the activities don't end up
    // beneath an overlay that is still open.
    const outlets = { primary: ['flextime', 'activities'], [OverlayOutlet.OVERLAY]: null };
    await this.router.navigate(['/', { outlets }]);
  }

  async showKioskModal(): Promise<void> {
    const { KioskModeModalComponent } =
      await import('#app/shared/kiosk-setup/components/kiosk-mode-modal-component.ts');
    // The promise resolves once the modal has been opened, not when it is closed.
    this.overlays.open(KioskModeModalComponent);
  }
}
