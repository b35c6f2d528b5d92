/*
 * Lists the blackout schedules with their weekdays, folded to the first few rows until the user
 * unfolds them. The table helper gets functions to load all schedules, fetch one and save one, and
 * holds the rows that the signals here are derived from. Creating, changing and deleting happen in
 * an overlay. The way it closes decides whether a message is shown and the table is loaded again.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { getBlockDays } from '#domain/hall-pass/hall-pass-rules.ts';
import type { HallPassBlackOut } from '#generated/hall_pass';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { ModalOverlayActionType } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';
import { ScrollIntoViewDirective } from '#ui/scroll-target/scroll-into-view-directive.ts';
import { SlTooltipComponent } from '#ui/text/sl-tooltip-component.ts';
import { FormToggleComponent } from '#ui/toggle/form-toggle-component.ts';
import { WeekdayToggleComponent } from '#ui/toggle/weekday-toggle-component.ts';
import { createSwitchableRows } from '../create-switchable-rows.ts';
import { HallPassService } from '../hall-pass-service.ts';
import { HpmRestrictionsBlackoutEditComponent } from './hpm-restrictions-blackout-edit-component.ts';
import { HpmBlackoutTableMessages as Messages } from './hpm-restrictions-messages.ts';

/**
 * The number of rows shown while folded. With 4 schedules there is nothing more to show; the fifth
 * makes hasMore true.
 */
const FOLDED_ROWS = 4;
/**
 * Also decides which ways of closing the editor count as a change. A type without an entry here,
 * such as a plain dismissal, brings neither a message nor a reload.
 */
const OUTCOMES: Partial<Record<ModalOverlayActionType, string>> = {
  [ModalOverlayActionType.CREATE]: Messages.CREATED,
  [ModalOverlayActionType.SUBMIT]: Messages.SAVED,
  [ModalOverlayActionType.DELETE]: Messages.DELETED,
};

/** The blackout schedules, the newest first. */
@Component({
  selector: 'sl-hpm-restrictions-blackout',
  imports: [
    FormToggleComponent,
    ScrollIntoViewDirective,
    SlBtnComponent,
    SlEmptyStateComponent,
    SlLoadStatusComponent,
    SlTooltipComponent,
    WeekdayToggleComponent,
  ],
  templateUrl: './hpm-restrictions-blackout-component.html',
  styleUrl: '../hpm-table.css',
  styles: `
    h2 {
      display: flex;
      align-items: center;
      gap: 0.375rem;
      min-height: 2.5rem;
    }
    .more {
      padding: 0.25rem;
      border-top: 1px solid var(--sl-border);
      text-align: center;
    }
    @media (width < 600px) {
      .days {
        display: none;
      }
    }
  `,
})
export class HpmRestrictionsBlackoutComponent {
  private readonly hallPasses = inject(HallPassService);
  private readonly overlays = inject(ModalOverlayService);
  private readonly snackBar = inject(SystemAlertSnackBarService);

  protected readonly messages = Messages;
  protected readonly table = createSwitchableRows<HallPassBlackOut>({
    // Turns the service's order round, which puts the newest first as long as the service lists
    // the oldest first.
    load: async () => (await this.hallPasses.getBlackOutWindows()).reverse(),
    get: id => this.hallPasses.getBlackOutWindow(id),
    save: schedule => this.hallPasses.updateBlackOutWindow(schedule),
    failed: Messages.SAVE_FAILED,
    succeeded: Messages.SAVED,
  });
  protected readonly isUnfolded = signal(false);
  /**
   * Rows that are not there yet count as 0, so hasMore is false until they are loaded.
   */
  protected readonly hasMore = computed(() => (this.table.rows()?.length ?? 0) > FOLDED_ROWS);
  /**
   * An undefined end makes slice return all rows. While the rows are not loaded, the result is
   * undefined and not an empty list, so the two states can be told apart. The days are worked out
   * here, for the visible rows only.
   */
  protected readonly shown = computed(() =>
    this.table
      .rows()
      ?.slice(0, this.isUnfolded() ? undefined : FOLDED_ROWS)
      .map(schedule => ({ schedule, days: getBlockDays(schedule) })),
  );

  /** Without a schedule, the editor creates one. */
  edit(schedule?: HallPassBlackOut): void {
    // The editor gets the schedule in its data, and undefined there means a new one. Nothing is
    // changed in the table until the overlay has closed.
    this.overlays
      .open<HallPassBlackOut>(HpmRestrictionsBlackoutEditComponent, { data: { schedule } })
      .afterClosed.subscribe(({ type, data }) => {
        const outcome = OUTCOMES[type];
        if (!outcome) return;
        this.snackBar.success(outcome);
        // The editor must pass the new schedule along when it closes with CREATE, because the
        // assertion does not check it. A saved or deleted schedule is not handed over, so the
        // table learns of it from the reload.
        if (type === ModalOverlayActionType.CREATE) this.table.add(data!);
        this.table.reload();
      });
  }
}
