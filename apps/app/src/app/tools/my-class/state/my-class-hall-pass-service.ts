import { Service, computed, inject, signal } from '@angular/core';
import { CHECKINS_CHANGED } from '#app/school/checkin/checkin-service.ts';
import { settleEndedPasses } from '#app/school/hall-pass/failed-pass-change.ts';
import { HALL_PASSES_CHANGED } from '#app/school/hall-pass/hall-passes-changed.ts';
import { HallPassActionsService } from '#app/school/hall-pass/hall-pass-actions-service.ts';
import { injectPassTime } from '#app/school/hall-pass/inject-pass-time.ts';
import type { HallPassDashboardItem } from '#app/school/hall-pass/pass-status.ts';
import { HallPassService } from '#app/school/hall-pass/hall-pass-service.ts';
import { trackPassStates } from '#app/school/hall-pass/track-pass-states.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { HallPassStatus } from '#domain/hall-pass/hall-pass-status.ts';
import { SorlaSettingKey } from '#domain/setting/sorla-setting-key.ts';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import type { HallPassWithType } from '#generated/hall_pass';
import type { SystemAlertSnackbarRef } from '#ui/alert/system-alert-snack-bar-service.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { refreshOn } from '#ui/stream-manager/refresh-on.ts';
import { pollWhileVisible } from '#ui/time/poll-while-visible.ts';
import { MyClassMessages } from '../my-class-messages.ts';

const { ACTIVE, ENDED, OVERDUE, PENDING_APPROVAL } = HallPassStatus;
const SHOWN: readonly HallPassStatus[] = [PENDING_APPROVAL, OVERDUE, ACTIVE, ENDED];

/**
 * The current passes of the school's students, and the actions that a student's card offers for
 * them.
 */
@Service({ autoProvided: false })
export class MyClassHallPassService {
  private readonly actions = inject(HallPassActionsService);
  private readonly failures = inject(FailureService);
  private readonly hallPasses = inject(HallPassService);
  private readonly sorla = inject(SorlaFacade);

  private readonly passes = signal<readonly HallPassWithType[]>([]);
  private readonly rows = trackPassStates(this.passes, injectPassTime());
  private readonly busyIds = signal<ReadonlySet<number>>(new Set());

  /** False until the first answer. */
  readonly hasLoaded = signal(false);

  private version = 0;
  private latest = Promise.resolve();
  private isFetching = false;
  /** The message that the passes may be out of date. */
  private outdated: SystemAlertSnackbarRef | undefined;

  /**
   * The most urgent pass of each student, by person hash. A recently ended pass is the least
   * urgent.
   */
  readonly byStudent = computed((): ReadonlyMap<string, HallPassDashboardItem> => {
    const showsEnded = this.sorla.getSetting(SorlaSettingKey.PASS_SHOW_RECENTLY_ENDED);
    const shown = this.rows()
      .filter(
        ({ status }) => SHOWN.includes(status.state) && (showsEnded || status.state !== ENDED),
      )
      .sort((a, b) => b.status.priority - a.status.priority);
    return new Map(shown.map(pass => [pass.recipientPersonView.personHash, pass]));
  });

  constructor() {
    // A check-in may come with a hall pass.
    refreshOn([HALL_PASSES_CHANGED, CHECKINS_CHANGED], { reload: () => this.refresh() });
    settleEndedPasses(this.rows);
  }

  /** Call this in an injection context. */
  initFetchPolling(): void {
    if (!this.sorla.getModuleEnabled(ModuleToggleKey.HALLPASS_ENABLED)) return;
    this.refresh();
    pollWhileVisible(() => {
      if (!this.isFetching) this.refresh();
    });
  }

  /** Shows passes that were just created, unless a refresh has already added them. */
  addPasses(created: readonly HallPassWithType[]): void {
    this.passes.update(passes => {
      const ids = new Set(passes.map(({ hallPass }) => hallPass!.id));
      return [...passes, ...created.filter(({ hallPass }) => !ids.has(hallPass!.id))];
    });
  }

  removePass(passId: number): void {
    this.passes.update(passes => passes.filter(({ hallPass }) => hallPass!.id !== passId));
  }

  /** Whether an action on the pass is under way. No second one is possible meanwhile. */
  isBusy(passId: number): boolean {
    return this.busyIds().has(passId);
  }

  end(
    pass: HallPassDashboardItem,
    passName: string,
    { skipConfirmation = false } = {},
  ): Promise<void> {
    return this.change(pass.id, () =>
      skipConfirmation ? this.actions.end(pass.id) : this.actions.endConfirm(pass, passName),
    );
  }

  approveHallPassRequest(passId: number): Promise<void> {
    return this.change(passId, () => this.actions.approve(passId));
  }

  denyHallPassRequest(passId: number): Promise<void> {
    return this.change(passId, () => this.actions.deny(passId));
  }

  showPendingApprovalDialog(
    pass: HallPassDashboardItem,
    type: { readonly name: string } | undefined,
    options: { readonly isDenying?: boolean } = {},
  ): Promise<void> {
    return this.change(pass.id, () =>
      this.actions.pendingApprovalDialogConfirm(pass, type, options),
    );
  }

  /** The pass stays busy until the page shows the result. */
  private async change(passId: number, run: () => Promise<unknown>): Promise<void> {
    if (this.isBusy(passId)) return;
    this.busyIds.update(ids => new Set(ids).add(passId));
    try {
      await run();
      await this.latest;
    } finally {
      this.busyIds.update(ids => new Set([...ids].filter(id => id !== passId)));
    }
  }

  private refresh(): void {
    this.latest = this.fetch();
  }

  /** Only the newest fetch counts. An older answer would undo later changes. */
  private async fetch(): Promise<void> {
    const version = ++this.version;
    this.isFetching = true;
    try {
      const passes = await this.hallPasses.listPasses({ pass_status: SHOWN });
      if (version !== this.version) return;
      this.passes.set(passes);
      this.hasLoaded.set(true);
      this.outdated?.dismiss();
      this.outdated = undefined;
    } catch (error) {
      if (version !== this.version) return;
      // A change that has failed matters more. The next refresh follows soon, and shows this message
      // again if the other one has replaced it.
      if (!this.failures.isFailureShown())
        this.outdated ??= this.failures.show(MyClassMessages.FETCH_PASSES_ERROR, error);
      else if (!this.outdated?.isShown()) this.outdated = undefined;
    }
    this.isFetching = false;
  }
}
