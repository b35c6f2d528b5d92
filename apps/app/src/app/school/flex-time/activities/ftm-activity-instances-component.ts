/*
 * Drives a page that lists the activities of one flex period, with the query parameters of the URL
 * as the state of its filters. The date range loads the periods, the periods and the URL together
 * settle the active period, and that period and the people filter load the activities. The title
 * is matched afterwards against the loaded rows. Filter handlers write to the URL and the signals
 * follow from there. Adding or deleting an activity, a successful assignment and closing the
 * people selector lead to a reload.
 */
import { Component, computed, effect, inject, resource, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { debounceTime, merge } from 'rxjs';
import { QueryParamService } from '#app/core/query-params/query-param-service.ts';
import { dateRangeQuerySchema } from '#app/core/query-params/query-param-parsers.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { PeopleSelectorService } from '#app/shared/people-selector/people-selector-service.ts';
import { isDeepEqual } from '#domain/equal/is-deep-equal.ts';
import { hasPeriodEnded } from '#domain/flex-time/flex-period.ts';
import { plain } from '#domain/name-search/plain.ts';
import type { FlexTimeActivityInstance } from '#generated/flex_time';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { SystemAlertModalType } from '#ui/alert-modal/system-alert-modal-data.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { FormDateRangeComponent } from '#ui/date/form-date-range-component.ts';
import type { DateRange } from '#ui/date-range/date-range.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { unlessTooLate } from '#ui/failure/failure-reason.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import {
  FilterFieldType,
  type FilterValues,
  type FiltersFormData,
} from '#ui/filter/filter-field.ts';
import { FiltersFormComponent } from '#ui/filter/filters-form-component.ts';
import { toPeople } from '#ui/filter/filter-people.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { ModalOverlayActionType } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { injectReload } from '#ui/stream-manager/inject-reload.ts';
import { MINUTE, injectNow } from '#ui/time/inject-now.ts';
import { injectToday } from '#ui/time/inject-today.ts';
import { ToggleGroupComponent } from '#ui/toggle-group/toggle-group-component.ts';
import {
  FtmPeriodsActivityEditComponent,
  type PeriodActivityEditData,
} from '../periods/activity/ftm-periods-activity-edit-component.ts';
import { lastLoaded } from '#ui/last-loaded/last-loaded.ts';
import { FlexActivityAssignService } from '../flex-activity-assign-service.ts';
import { FlexTimeActivityInstanceService } from '../flex-time-activity-instance-service.ts';
import { FlexTimePeriodsService } from '../flex-time-periods-service.ts';
import { FlexTimePermissionsService } from '../flex-time-permissions-service.ts';
import { FlexTimeActivitiesMessages } from '../shared/flex-time-messages.ts';
import { injectActivityQrViewer } from '../shared/inject-activity-qr-viewer.ts';
import { FtmActivePeriodComponent } from './ftm-active-period-component.ts';
import { FtmActivityInstancesMessages as Messages } from './ftm-activity-instances-messages.ts';
import { FtmInstancesTableComponent } from './ftm-instances-table-component.ts';

/**
 * Used both as the value of the toggle and in the comparison in wanted. Any other value of
 * show_mine counts as all activities.
 */
const MINE = 'mine';
const SCOPES = [
  { label: Messages.BUTTON_ALL_ACTIVITIES, value: 'all' },
  { label: Messages.BUTTON_MY_ACTIVITIES, value: MINE },
];
/**
 * A shared default, because a new array on each evaluation would be a new reference each time.
 */
const NO_HASHES: readonly string[] = [];
/**
 * How long to wait after the selector has closed, in milliseconds. Closing it can take several
 * navigations.
 */
const SELECTOR_SETTLE_TIME = 800;

/** The activities of a period, with the registered students, the attendance and the free seats. */
@Component({
  selector: 'sl-ftm-activity-instances',
  imports: [
    FiltersFormComponent,
    FormDateRangeComponent,
    FormSelectComponent,
    FtmActivePeriodComponent,
    FtmInstancesTableComponent,
    SlBtnComponent,
    SlEmptyStateComponent,
    SlLoadStatusComponent,
    ToggleGroupComponent,
  ],
  providers: [QueryParamService],
  templateUrl: './ftm-activity-instances-component.html',
  styleUrls: ['../ftm-page.css', '../ftm-table.css'],
})
export class FtmActivityInstancesComponent {
  protected readonly assign = inject(FlexActivityAssignService);
  private readonly calls = injectCallRunner();
  private readonly instanceService = inject(FlexTimeActivityInstanceService);
  private readonly modals = inject(SystemAlertModalService);
  private readonly now = injectNow(MINUTE);
  private readonly overlays = inject(ModalOverlayService);
  private readonly periodsService = inject(FlexTimePeriodsService);
  private readonly personHash = inject(AuthInfoService).authPersonHash;
  private readonly query = inject(QueryParamService);
  private readonly snackBar = inject(SystemAlertSnackBarService);
  private readonly today = injectToday();
  protected readonly openQrViewer = injectActivityQrViewer();

  protected readonly messages = Messages;
  protected readonly scopes = SCOPES;
  /**
   * Called once when the component is created, so this is a plain boolean and doesn't follow later
   * changes, unlike the signals around it.
   */
  protected readonly isAdmin = inject(FlexTimePermissionsService).isFlexTimeAdmin();
  protected readonly isWarningDismissed = signal(false);
  /**
   * A period_id of 0 stands for no choice, and an empty person_hashes doesn't restrict the people.
   */
  protected readonly filters = this.query.useQueryParams(() => ({
    ...dateRangeQuerySchema({ startDate: this.today() }),
    period_id: 0,
    person_hashes: NO_HASHES,
    title: '',
    show_mine: 'all',
  }));
  /**
   * Any change of a filter builds a new object here. Comparing the dates by their milliseconds
   * keeps the old object while the days are the same, so a new title doesn't load the periods
   * again.
   */
  protected readonly range = computed(
    () => ({ start: this.filters().start_date, end: this.filters().end_date }),
    { equal: (a, b) => +a.start === +b.start && +a.end === +b.end },
  );

  protected readonly periods = resource({
    params: this.range,
    loader: ({ params: { start, end } }) => this.periodsService.fetchAllMinimal(start, end),
  });
  /**
   * Reading the value of a failed resource can throw, so this falls back to an empty list while
   * there is no value.
   */
  private readonly loadedPeriods = computed(() =>
    this.periods.hasValue() ? this.periods.value() : [],
  );
  protected readonly periodOptions = computed(() =>
    this.periodsService.formatPeriodsOptions(this.loadedPeriods()),
  );
  /** The period that this page has put into the URL by itself. */
  private readonly ownChoice = signal(0);
  /**
   * The period in the URL, or the one that was running when the page opened. The URL of a bookmark
   * may contain a period of another day. A page that stays open goes on to the next period, unless
   * the user has chosen one.
   */
  protected readonly periodId = computed(() => {
    const { period_id } = this.filters();
    const periods = this.loadedPeriods();
    // Without loaded periods the id can't be checked. Returning it unchanged keeps the effect in
    // the constructor from overwriting the URL too early.
    if (!this.periods.hasValue()) return period_id;
    const chosen = periods.find(({ id }) => id === period_id);
    // Only a period that the page chose itself can expire. If the page chose 7 and 7 has ended,
    // the result moves on to a running period 8. If the user picked 7, ownChoice is 0 and 7 stays.
    const isOver = period_id === this.ownChoice() && chosen && hasPeriodEnded(chosen, this.now());
    if (chosen && !isOver) return period_id;
    // If no period is running, for example in a break, the ended one stays selected. The result is
    // 0 if the URL has no period of this range either, and then activePeriod is undefined.
    return this.periodsService.getCurrentlyInProgressPeriod(periods)?.id ?? chosen?.id ?? 0;
  });
  protected readonly activePeriod = computed(() =>
    this.loadedPeriods().find(({ id }) => id === this.periodId()),
  );
  /**
   * An ended period is closed to administrators too. Before that, they can add activities even
   * where the period doesn't enable it for others.
   */
  protected readonly canAdd = computed(() => {
    const period = this.activePeriod();
    return (
      !!period &&
      !hasPeriodEnded(period, this.now()) &&
      (this.isAdmin || period.enableActivityManagement)
    );
  });

  /** The filters without the title, which is applied to the loaded rows. */
  private readonly wanted = computed(
    () => {
      // The period to show isn't known until the periods have loaded.
      if (this.periods.isLoading()) return undefined;
      const { start_date: startDate, end_date: endDate, person_hashes, show_mine } = this.filters();
      // The toggle wins over the people filter: with two people selected and the toggle on the
      // user's own activities, only the user's own hash is sent.
      const personHashes = show_mine === MINE ? [this.personHash()] : person_hashes;
      return { startDate, endDate, periodId: this.periodId(), personHashes };
    },
    { equal: isDeepEqual },
  );
  /**
   * Undefined params leave the resource idle. Because wanted compares deeply, a new title or a
   * tick of the clock gives equal params and starts no request.
   */
  protected readonly instances = resource({
    params: this.wanted,
    loader: ({ params }) => this.instanceService.fetchAll(params),
  });
  private readonly reload = injectReload(this.instances);
  /**
   * Period 7 with a range from 1000 to 2000 milliseconds gives the key 7,1000,2000. The people
   * filter isn't part of it, so the key stays the same when only the people change.
   */
  private readonly rows = lastLoaded(this.instances, () =>
    [this.periodId(), +this.range().start, +this.range().end].join(),
  );
  /**
   * Stays undefined while there are no rows, which keeps that state apart from an empty search
   * result.
   */
  protected readonly found = computed(() => this.rows()?.filter(one => this.matchesTitle(one)));

  /**
   * Built from the URL, so the form also shows changes that it didn't make itself, such as filters
   * cleared after adding an activity.
   */
  protected readonly filterFields = computed((): FiltersFormData => ({
    person_hashes: {
      type: FilterFieldType.PEOPLE_SEARCH,
      label: Messages.FIELD_LABEL_PEOPLE,
      multiple: true,
      value: this.filters().person_hashes,
    },
    title: {
      type: FilterFieldType.TEXT,
      label: Messages.FIELD_LABEL_SEARCH,
      value: this.filters().title,
    },
  }));

  /**
   * The effect, the inject call and takeUntilDestroyed without an argument need an injection
   * context, so they have to stay in the constructor.
   */
  constructor() {
    // Stores the period in the URL, so that a reload or a shared link shows the same one later.
    effect(() => {
      const period_id = this.periodId();
      // The comparison ends the cycle: once the URL holds the id, the effect runs again and does
      // nothing. An id of 0 is never written.
      if (period_id && period_id !== this.filters().period_id) {
        // Replacing the entry keeps this step out of the browser history. ownChoice must wait for
        // the navigation: if 8 were stored while the URL still had an ended 7, periodId would take
        // 7 for the user's choice and go back to it.
        void this.query
          .updateQueryParams({ period_id }, { replaceUrl: true })
          .then(() => this.ownChoice.set(period_id));
      }
    });
    const selectorClosed = inject(PeopleSelectorService)
      .eventWhen('after-closed')
      .pipe(debounceTime(SELECTOR_SETTLE_TIME));
    // Only the selector is delayed. A successful assignment reloads at once.
    merge(selectorClosed, this.assign.activityAssignmentSuccess$)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.reload());
  }

  /** The other filters belong to the previous days, so remove them. */
  protected rangeChanged(range: DateRange | null): void {
    // A cleared or half-chosen range is ignored, so the page keeps its previous days.
    if (!range?.start || !range.end) return;
    // The replacement also drops period_id, so periodId has to pick a period from the new range.
    void this.query.updateQueryParams(
      { start_date: range.start, end_date: range.end },
      { queryParamsHandling: 'replace' },
    );
  }

  protected updateFilters({ person_hashes, title }: FilterValues): void {
    // Only the hashes of the selected people go into the URL, not their names.
    void this.query.updateQueryParams({
      person_hashes: toPeople(person_hashes).map(({ hash }) => hash),
      title: title ?? '',
    });
  }

  protected setPeriodFilter(period_id: number): void {
    // Marks the period as the user's choice. Without this, picking the same period that the page
    // had chosen would still let the page move on when it ends.
    this.ownChoice.set(0);
    void this.query.updateQueryParams({ period_id });
  }

  protected setShowMineFilter(show_mine: unknown): void {
    void this.query.updateQueryParams({ show_mine });
  }

  protected addActivity(id: number): void {
    const data: PeriodActivityEditData = { id };
    this.overlays
      .open<FlexTimeActivityInstance>(FtmPeriodsActivityEditComponent, { data })
      .afterClosed.subscribe(({ type, data: added }) => {
        // Every way of closing the overlay arrives here, and only a creation carries an activity
        // to show.
        if (type !== ModalOverlayActionType.CREATE) return;
        this.snackBar.success(Messages.ADD_ACTIVITY_SUCCESS);
        this.includeInFilters(added!);
        // Needed even after the filters were adjusted: if none of them hid the activity, the
        // params stay equal and nothing else would fetch the new row.
        this.reload();
      });
  }

  /** Clears the filters that hide the activity. */
  private includeInFilters(instance: FlexTimeActivityInstance): void {
    const { createdByPerson, teacherList } = instance.activity!;
    // The creator counts as a teacher here, even if the teacher list is missing or doesn't name
    // them.
    const teachers = [createdByPerson, ...(teacherList?.members ?? [])];
    const wanted = this.wanted()?.personHashes ?? [];
    // Uses the hashes that were really requested, so it covers both the people filter and the
    // toggle. An empty list hides nobody.
    const isWanted = !wanted.length || teachers.some(one => one && wanted.includes(one.hash));
    // Spreading false adds no key, so only the filters in the way are reset. The people and the
    // toggle go together, since either may have supplied the hashes. A title filter of chess is
    // cleared for a new activity called Art unless its creator or location matches.
    const changes = {
      ...(!isWanted && { person_hashes: null, show_mine: null }),
      ...(!this.matchesTitle(instance) && { title: null }),
    };
    void this.query.updateQueryParams(changes, { replaceUrl: true });
  }

  private matchesTitle({ activity }: FlexTimeActivityInstance): boolean {
    const text = plain(this.filters().title);
    // Both sides go through plain, so they are compared in the same form. One hit in the name, the
    // creator or the location is enough.
    return [activity?.name, activity?.createdByPerson?.name, activity?.location].some(value =>
      plain(value ?? '').includes(text),
    );
  }

  protected async deleteActivityInstance({ id }: FlexTimeActivityInstance): Promise<void> {
    const isConfirmed = await this.modals.confirm({
      modalType: SystemAlertModalType.WARNING,
      heading: Messages.DELETE_QUESTION,
      closeBtn: Messages.CANCEL,
      confirmActionBtn: Messages.DELETE,
      isDestructive: true,
    });
    if (!isConfirmed) return;
    // The row goes away only after the service has deleted the activity. If that call rejects, the
    // removal and the reload are skipped and the list stays as it was. The local removal means
    // that the row doesn't linger until the reload has finished.
    const remove = async () => {
      await this.instanceService.delete(id);
      this.rows.update(all => all?.filter(one => one.id !== id));
      this.reload();
    };
    // Takes the function rather than a started promise, so the runner starts the deletion and
    // handles its failure.
    await this.calls.run(remove, {
      failed: unlessTooLate(Messages.DELETE_FAILED, FlexTimeActivitiesMessages.OTHER_SCHOOLS),
    });
  }
}
