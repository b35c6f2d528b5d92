/*
 * Finds out which flex activity each student has in the running or next period of today, and
 * registers or checks in students for such activities. Loading is a chain of signals: the
 * preferences decide whether today's periods are fetched, the clock picks one of them, and its
 * activities determine which registrations are loaded. `assign` sends each flex action to its own
 * dialogs and calls, and reloads the registrations after those that may have changed them.
 */
import { Service, computed, inject, resource } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { CheckinService } from '#app/school/checkin/checkin-service.ts';
import { FlexTimeActionsService } from '#app/school/flex-time/flex-time-actions-service.ts';
import { FlexTimeActivityInstanceService } from '#app/school/flex-time/flex-time-activity-instance-service.ts';
import { FlexTimePeriodsService } from '#app/school/flex-time/flex-time-periods-service.ts';
import { FlexTimePermissionsService } from '#app/school/flex-time/flex-time-permissions-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { hasPeriodEnded, periodStart } from '#domain/flex-time/flex-period.ts';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import type { FlexTimeActivityInstance, FlexTimePeriod } from '#generated/flex_time';
import { lastLoaded } from '#ui/last-loaded/last-loaded.ts';
import { showLoadFailure } from '#ui/load-status/show-load-failure.ts';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';
import { injectReload } from '#ui/stream-manager/inject-reload.ts';
import { refreshOn } from '#ui/stream-manager/refresh-on.ts';
import { MINUTE, injectNow } from '#ui/time/inject-now.ts';
import { injectToday } from '#ui/time/inject-today.ts';
import { pollWhileVisible } from '#ui/time/poll-while-visible.ts';
import { MyClassMessages } from '../my-class-messages.ts';
import { MyClassListMembersService } from '../state/my-class-list-members-service.ts';
import { MyClassPreferencesService } from '../state/my-class-preferences-service.ts';
import {
  type MyClassActivity,
  MyClassFlexAction,
  type MyClassList,
  type MyClassStudent,
} from '../state/my-class-types.ts';
import { toSelectorPerson } from '../state/to-selector-person.ts';
import type { PeriodSelectorData } from './ftm-period-selector-modal-component.ts';
import { PeriodSelectorMessages as Messages } from './period-selector-messages.ts';

/**
 * One flex action for the selected students. `list`, `note` and `isTardyCheckIn` matter only for
 * check-ins; the other actions read just the students.
 */
interface FlexAssignment {
  readonly action: MyClassFlexAction;
  readonly students: readonly MyClassStudent[];
  /** The activity whose students are shown, for check-ins. */
  readonly list: MyClassList | undefined;
  readonly note: string;
  readonly isTardyCheckIn: boolean;
}

/** The flex activities of the students on the page. */
@Service({ autoProvided: false })
export class MyClassFlexTimeService {
  private readonly actions = inject(FlexTimeActionsService);
  private readonly checkins = inject(CheckinService);
  private readonly instances = inject(FlexTimeActivityInstanceService);
  private readonly members = inject(MyClassListMembersService);
  /**
   * A signal, so that `period` moves on when a period ends while the page stays open.
   */
  private readonly now = injectNow(MINUTE);
  private readonly overlays = inject(ModalOverlayService);
  private readonly periodsService = inject(FlexTimePeriodsService);
  private readonly permissions = inject(FlexTimePermissionsService);
  private readonly preferences = inject(MyClassPreferencesService).value;
  private readonly sorla = inject(SorlaFacade);

  /**
   * Sorting by a flex column needs the activities even if they are not displayed, so a
   * `sortColumn` that starts with `flextime` is enough. Without the module nothing is loaded in
   * either case.
   */
  private readonly isShown = computed(
    () =>
      this.sorla.getModuleEnabled(ModuleToggleKey.FLEX_TIME_ENABLED) &&
      (this.preferences().showFlexTime || this.preferences().sortColumn.startsWith('flextime')),
  );
  private readonly today = injectToday();
  private readonly periods = resource({
    // Undefined keeps the resource idle, so nothing is fetched while flex time is not shown.
    params: () => (this.isShown() ? this.today() : undefined),
    loader: ({ params: today }) => this.periodsService.fetchAll(today, today),
  });

  /** The running period, else the next of today. */
  private readonly period = computed((): FlexTimePeriod | undefined =>
    (this.periods.hasValue() ? this.periods.value() : [])
      .filter(period => !hasPeriodEnded(period, this.now()))
      .sort((a, b) => +periodStart(a) - +periodStart(b))
      .at(0),
  );

  private readonly registrations = resource({
    // Without an upcoming period this is undefined and nothing is loaded. While the clock ticks
    // within the same period, the array stays the same object, so the registrations are not
    // fetched again each time.
    params: () => this.period()?.activityInstances,
    loader: ({ params }) => this.members.findActivities(params),
  });
  private readonly reloadRegistrations = injectReload(this.registrations);
  /**
   * Both `upcomingPeriod` and `activities` read this, so the period doesn't appear before its
   * registrations.
   */
  private readonly found = lastLoaded(this.registrations, this.period);
  /** Undefined until its registrations have loaded, because everybody would look unregistered. */
  readonly upcomingPeriod = computed(() => this.found() && this.period());
  /** The students' activities in the upcoming period, by person hash. */
  readonly activities = computed(
    (): ReadonlyMap<string, FlexTimeActivityInstance> => this.found() ?? new Map(),
  );

  constructor() {
    // When the connection returns, load them if that has failed or the cache has expired. Check-ins
    // don't change them, and each activity takes a call.
    refreshOn([], this.registrations);
    // Students also register themselves.
    pollWhileVisible(() => this.registrations.reload(), 5 * MINUTE);
    // Periods and registrations load one after the other and can fail separately, so each is
    // watched, with the same message.
    showLoadFailure(this.periods, MyClassMessages.FETCH_FLEX_TIME_ERROR);
    showLoadFailure(this.registrations, MyClassMessages.FETCH_FLEX_TIME_ERROR);
  }

  /** Returns the students who were registered. Undefined if the teacher cancels. */
  async assign(assignment: FlexAssignment): Promise<readonly string[] | undefined> {
    const { ASSIGN, CHECKIN, REGISTER_HOMEROOM } = MyClassFlexAction;
    const { action } = assignment;
    // Returns before the reload below, since a check-in leaves the registrations as they are.
    if (action === CHECKIN) return this.checkIn(assignment);
    // Three actions are left here: homeroom registration has its own dialog, `ASSIGN` opens the
    // activity selector to assign, and the remaining one opens it to register.
    const placed = await (action === REGISTER_HOMEROOM
      ? this.registerToHomeroom(assignment)
      : this.place(assignment, action === ASSIGN ? 'assign' : 'register'));
    // Skipped only after cancelling. An empty array is truthy and still reloads.
    if (placed) this.reloadRegistrations();
    return placed;
  }

  private async checkIn({ students, list, note, isTardyCheckIn }: FlexAssignment) {
    // Requires that the chosen list is a flex activity, because its data holds the reason for the
    // check-in. The activity itself may be absent, and then no profile picture is shown.
    const { checkinReasonId, activity } = list!.data as MyClassActivity;
    // The reason is named after the list, so the dialogs show the activity's label.
    const { successHashes } = await this.checkins.createCheckinWithDialogs(
      students.map(toSelectorPerson),
      { id: checkinReasonId, name: list!.label },
      {
        note,
        isTardy: isTardyCheckIn,
        showProfilePicture: !!activity?.showStudentPhotoOnCheckin,
        canBypassError: this.permissions.isFlexTimeSelfManagerOrHigher(),
      },
    );
    return successHashes;
  }

  private async place({ students }: FlexAssignment, selectorType: 'assign' | 'register') {
    // Read once, so that both ends of the range are the same day even if the date changes.
    const today = this.today();
    // Starts with the upcoming period if it is known. While its registrations are loading the ID
    // is undefined, and the selector opens without a given period.
    const activity = await this.instances.openActivitySelector({
      startDate: today,
      endDate: today,
      selectorType,
      initialPeriodId: this.upcomingPeriod()?.id,
      showDatePicker: true,
    });
    if (!activity) return undefined;
    // The period comes from the chosen activity and not from the upcoming one, because the teacher
    // can pick another in the selector.
    const { id: activityId, periodId } = activity;
    // `selectorType` is also the name of the method to call, so its two values must match methods
    // of `FlexTimeActionsService`.
    return this.actions[selectorType]({ activityId, periodId, selectedPeople: students });
  }

  private async registerToHomeroom({ students }: FlexAssignment) {
    // Imported on demand, so the dialog's code is loaded only when a teacher registers students to
    // homeroom. The import at the top is for a type and doesn't load it.
    const { FtmPeriodSelectorModalComponent } =
      await import('./ftm-period-selector-modal-component.ts');
    const data: PeriodSelectorData = { modalTitle: Messages.TITLE, message: Messages.MESSAGE };
    const { afterClosed } = this.overlays.open<{ period: FlexTimePeriod }>(
      FtmPeriodSelectorModalComponent,
      { data },
    );
    // If the dialog's stream ends without a value, `defaultValue` gives undefined, where
    // `firstValueFrom` would otherwise reject. Closing with the cancel button passes no data, so
    // both ways lead to the same return below.
    const period = (await firstValueFrom(afterClosed, { defaultValue: undefined }))?.data?.period;
    if (!period) return undefined;
    const hashes = students.map(({ personHash }) => personHash);
    const request = { periodId: period.id, hashes };
    // An empty list becomes undefined below, so `assign` skips the reload and the caller reports
    // `cancelled` rather than `refused`.
    const { successHashes } = await this.actions.registerToHomeroom(request);
    // Nobody is registered either if the teacher cancels the question.
    return successHashes.length ? successHashes : undefined;
  }
}
