/*
 * Shows the passes from `HpmDashboardService` in pages and virtual rows, and runs the action that
 * the user picks for a row. `act` hands the work to `HallPassActionsService`, which asks and
 * reports, and tracks the row in `busyIds` and `pressed`. `busyIds` covers the time of the action
 * itself, while `pressed` can last longer, until a running reload has finished. The component
 * doesn't change the list itself: a new state of a pass arrives through the dashboard service.
 */
import { DatePipe, DecimalPipe, LowerCasePipe } from '@angular/common';
import {
  Component,
  ElementRef,
  computed,
  inject,
  linkedSignal,
  signal,
  viewChild,
} from '@angular/core';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { approverOf } from '#domain/hall-pass/approver-of.ts';
import { HallPassStatus, isPassRunning } from '#domain/hall-pass/hall-pass-status.ts';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { SlAvatarComponent } from '#ui/avatar/sl-avatar-component.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SlVirtualRowDirective } from '#ui/list/sl-virtual-row-directive.ts';
import { injectVirtualRows } from '#ui/list/inject-virtual-rows.ts';
import { MediaService } from '#ui/media/media-service.ts';
import { type PageEvent, pageOf } from '#ui/paginator/page-of.ts';
import { SlPaginatorComponent } from '#ui/paginator/sl-paginator-component.ts';
import { SlSortHeaderComponent } from '#ui/sort/sl-sort-header-component.ts';
import { SlTagComponent } from '#ui/tag/sl-tag-component.ts';
import { StudentPictureDirective } from '#app/session/id-photo/student-picture-directive.ts';
import { HallPassTimerComponent } from '../components/hall-pass-timer-component.ts';
import {
  HALL_PASS_STATUS_COLOR,
  type HallPassDashboardItem,
  hpmCanApprove,
} from '../pass-status.ts';
import { HallPassActionsService } from '../hall-pass-actions-service.ts';
import { HpmDashboardTableMessages } from './hpm-dashboard-messages.ts';
import { HpmDashboardService } from './hpm-dashboard-service.ts';

/**
 * Also the limit above which the table is paged.
 */
const PAGE_SIZE = 100;

/**
 * Each name is also a key of `run` in `act`, so the compiler asks for a handler when an action is
 * added.
 */
type PassAction = 'start' | 'cancel' | 'end' | 'approve' | 'deny';
/** What an action returns if the user cancels it or it fails. */
const UNCHANGED: readonly unknown[] = [undefined, false, 'cancelled', 'error'];

/** The table of passes. On phones, each row is a card that unfolds. */
@Component({
  selector: 'sl-hpm-dashboard-table',
  imports: [
    DatePipe,
    DecimalPipe,
    HallPassTimerComponent,
    LowerCasePipe,
    SlAvatarComponent,
    SlBtnComponent,
    SlEmptyStateComponent,
    SlIconComponent,
    SlPaginatorComponent,
    SlSortHeaderComponent,
    SlTagComponent,
    SlVirtualRowDirective,
    StudentPictureDirective,
  ],
  templateUrl: './hpm-dashboard-table-component.html',
  styleUrl: './hpm-dashboard-table-component.css',
})
export class HpmDashboardTableComponent {
  private readonly auth = inject(AuthInfoService);
  private readonly modal = inject(SystemAlertModalService);
  private readonly actions = inject(HallPassActionsService);
  protected readonly dashboard = inject(HpmDashboardService);
  /**
   * A template reaches only members of its component, so this and the next imported values are
   * repeated as fields.
   */
  protected readonly messages = HpmDashboardTableMessages;
  protected readonly colors = HALL_PASS_STATUS_COLOR;
  protected readonly states = HallPassStatus;
  protected readonly approverOf = approverOf;
  protected readonly isPassRunning = isPassRunning;

  protected readonly isMobileView = inject(MediaService).isMobileView;
  protected readonly buttonSize = computed(() => (this.isMobileView() ? 'medium' : 'small'));

  protected readonly page = signal<PageEvent>({ pageIndex: 0, pageSize: PAGE_SIZE });
  /**
   * 100 passes fit on one page, and the 101st makes a second one necessary.
   */
  protected readonly isPaged = computed(() => this.dashboard.passes().length > PAGE_SIZE);
  /**
   * Cuts the current page out of the sorted and filtered passes, so it follows both a page change
   * and new data.
   */
  protected readonly shown = computed(() => pageOf(this.dashboard.passes(), this.page()));
  protected readonly unfoldedId = signal(0);
  /** The IDs of the passes with an open dialog or a running call. */
  private readonly busyIds = new Set<number>();
  /** The pressed button of each busy pass. It stays busy until the list has loaded the result. */
  protected readonly pressed = linkedSignal<boolean, ReadonlyMap<number, PassAction>>({
    source: this.dashboard.loading.isLoading,
    // Runs again when loading starts or stops. During a load the map stays as it is. After it,
    // only passes with an action still in progress keep their pressed button. `busyIds` is a plain
    // Set, so changing it doesn't trigger this, and `act` has to clean up for itself. On the first
    // run there is no previous value, hence the default with an empty map.
    computation: (isLoading, { value } = { source: false, value: new Map() }) =>
      isLoading ? value : new Map([...value].filter(([id]) => this.busyIds.has(id))),
  });

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly body = viewChild<ElementRef<HTMLElement>>('body');
  protected readonly rows = injectVirtualRows({
    entries: computed(() => this.shown().map(item => ({ itemId: `${item.id}`, item }))),
    subject: computed(() => [this.page(), this.dashboard.filters(), this.dashboard.sort()]),
    estimatedSize: 57,
    bufferAmount: () => 5,
    // Falls back to the host element as long as the template has no `body` element. Reading the
    // query as a signal lets the container follow when it appears.
    container: () => this.body()?.nativeElement ?? this.host,
  });

  /**
   * The answer depends on the pass, on who is signed in and on whether that person manages pass
   * types.
   */
  protected canApprove(pass: HallPassDashboardItem): boolean {
    return hpmCanApprove(pass, this.auth.authPersonHash(), this.dashboard.isAdmin());
  }

  /**
   * Runs one action for a pass and keeps its button pressed meanwhile. Passes are independent, so
   * actions for two different rows can run at the same time.
   */
  protected async act(pass: HallPassDashboardItem, action: PassAction): Promise<void> {
    // A second press for the same pass is ignored, even with another action, until the first has
    // finished. Check and `add` happen without an `await` between them, so two quick clicks can't
    // both get through.
    if (this.busyIds.has(pass.id)) return;
    this.busyIds.add(pass.id);
    this.pressed.update(pressed => new Map(pressed).set(pass.id, action));
    const type = this.typeOf(pass);
    // The entries are functions, so only the chosen action is called. Approving and denying open
    // the same question, with a different main button.
    const run = {
      start: () => this.actions.start(pass.id),
      cancel: () => this.actions.cancelConfirm(pass.id),
      end: () => this.actions.endConfirm(pass, type?.name ?? ''),
      approve: () => this.actions.pendingApprovalDialogConfirm(pass, type),
      deny: () => this.actions.pendingApprovalDialogConfirm(pass, type, { isDenying: true }),
    };
    // Stays undefined if the action throws. `UNCHANGED` contains undefined, so the button is
    // released in that case too.
    let result: unknown;
    try {
      result = await run[action]();
    } finally {
      // Must come before the button is released or left to `pressed`, whose computation keeps the
      // passes that are still in `busyIds`.
      this.busyIds.delete(pass.id);
      // Nothing will change on screen after a cancelled or failed action, so the button is
      // released at once. After a success during a reload, it stays pressed and the end of that
      // load releases it. If no load is running, none is there to release it, so that happens
      // here.
      if (UNCHANGED.includes(result) || !this.dashboard.loading.isLoading())
        this.pressed.update(pressed => new Map([...pressed].filter(([id]) => id !== pass.id)));
    }
  }

  /** The type of a pass may have been deleted, but the pass can still be ended. */
  protected typeOf(pass: HallPassDashboardItem) {
    // Prefers the loaded type and falls back to the type details that the pass itself carries.
    return this.dashboard.types().get(pass.typeId) ?? pass.typeInfo;
  }

  /**
   * A pass without a person who ended it gets the label for an automatic end.
   */
  protected enderOf({ endedByPersonView }: HallPassDashboardItem): string {
    return endedByPersonView?.displayName ?? this.messages.COLUMN_LABEL_END_AUTOMATIC;
  }

  protected showNote({ note }: HallPassDashboardItem): void {
    void this.modal.open({ heading: this.messages.COLUMN_LABEL_NOTE, message: note });
  }
}
