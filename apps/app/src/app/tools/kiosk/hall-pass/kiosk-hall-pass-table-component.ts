/*
 * Shows who is out, from two sources of change. The resource fetches active and overdue passes,
 * and is tied to HALL_PASSES_CHANGED for a fresh load. Between loads, rows works out each status
 * again from the pass clock and drops whatever is no longer running. So the passing of time needs
 * no request, while a created or ended pass does.
 */
import { DatePipe, LowerCasePipe } from '@angular/common';
import { Component, computed, inject, resource } from '@angular/core';
import { HALL_PASSES_CHANGED } from '#app/school/hall-pass/hall-passes-changed.ts';
import { injectPassTime } from '#app/school/hall-pass/inject-pass-time.ts';
import {
  HALL_PASS_STATUS_COLOR,
  mapHallPassToDashboardItem,
} from '#app/school/hall-pass/pass-status.ts';
import { HallPassService } from '#app/school/hall-pass/hall-pass-service.ts';
import { HallPassTimerComponent } from '#app/school/hall-pass/components/hall-pass-timer-component.ts';
import { HallPassStatus, isPassRunning } from '#domain/hall-pass/hall-pass-status.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { refreshOn } from '#ui/stream-manager/refresh-on.ts';
import { SlTagComponent } from '#ui/tag/sl-tag-component.ts';
import { KioskPhotoComponent } from '../flow/kiosk-photo-component.ts';
import { KioskHallPassMessages } from './kiosk-hall-pass-messages.ts';
import { KioskHallPassService } from './kiosk-hall-pass-service.ts';

const { ACTIVE, OVERDUE } = HallPassStatus;

/** The running passes that were created with this kiosk's account. */
@Component({
  selector: 'sl-kiosk-hall-pass-table',
  imports: [
    DatePipe,
    HallPassTimerComponent,
    KioskPhotoComponent,
    LowerCasePipe,
    SlIconComponent,
    SlLoadStatusComponent,
    SlTagComponent,
  ],
  templateUrl: './kiosk-hall-pass-table-component.html',
  styleUrls: ['../kiosk-card.css', './kiosk-hall-pass-table-component.css'],
})
export class KioskHallPassTableComponent {
  private readonly hallPasses = inject(HallPassService);
  /**
   * A signal that rows reads, so a new time is enough to compute the list again.
   */
  private readonly now = injectPassTime();

  protected readonly service = inject(KioskHallPassService);
  protected readonly messages = KioskHallPassMessages;
  protected readonly colors = HALL_PASS_STATUS_COLOR;
  /**
   * A template sees only members of its class, so the constant needs a field to be usable there.
   */
  protected readonly overdue = OVERDUE;
  /**
   * Has no params, so it loads once at the start and afterwards only when a reload is asked for.
   */
  protected readonly passes = resource({
    loader: () => this.hallPasses.listPasses({ show_mine: true, pass_status: [ACTIVE, OVERDUE] }),
  });
  /**
   * Asks hasValue first because value() throws while the resource is in an error state. Until
   * something is loaded, and after a failure, the list is empty. The filter repeats the server's
   * selection because a status may have changed since the load.
   */
  protected readonly rows = computed(() =>
    (this.passes.hasValue() ? this.passes.value() : [])
      .map(pass => mapHallPassToDashboardItem(pass, this.now()))
      .filter(({ status }) => isPassRunning(status)),
  );

  constructor() {
    // The real-time handler also emits this when a pass was ended elsewhere.
    refreshOn(HALL_PASSES_CHANGED, this.passes);
  }
}
