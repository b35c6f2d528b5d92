/*
 * Shows the periods of a date range as a searchable, sortable table and opens the editors for
 * them. The dates and the search live in the URL: user input changes the query parameters,
 * `filters` and `range` follow them, and an effect passes the range to the page service, which
 * loads the periods. From there they are filtered, turned into rows, sorted and revealed. After a
 * save, the filters are widened first and `savedId` is set second, so that the row can be found
 * and scrolled into view.
 */
import { DatePipe, NgTemplateOutlet } from '@angular/common';
import {
  Component,
  ElementRef,
  afterRenderEffect,
  computed,
  effect,
  inject,
  signal,
  untracked,
} from '@angular/core';
import { Router } from '@angular/router';
import { addDays, max, min, startOfDay } from 'date-fns';
import { QueryParamService } from '#app/core/query-params/query-param-service.ts';
import { dateRangeQuerySchema } from '#app/core/query-params/query-param-parsers.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { hasPeriodEnded, periodStart } from '#domain/flex-time/flex-period.ts';
import { dateRangeToQueryParams } from '#domain/report/report-date-range.ts';
import type { FlexTimeActivityInstance, FlexTimePeriod } from '#generated/flex_time';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { FormDateRangeComponent } from '#ui/date/form-date-range-component.ts';
import type { DateRange } from '#ui/date-range/date-range.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { revealGradually } from '#ui/list/reveal-gradually.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { MediaService } from '#ui/media/media-service.ts';
import { SlMobileCardComponent } from '#ui/mobile-card/sl-mobile-card-component.ts';
import { SlSortHeaderComponent } from '#ui/sort/sl-sort-header-component.ts';
import { formatCount } from '#ui/text/format-count.ts';
import { FormatTimeRangePipe } from '#ui/time/format-time-pipe.ts';
import { MINUTE, injectNow } from '#ui/time/inject-now.ts';
import { injectToday } from '#ui/time/inject-today.ts';
import { createLocalTable } from '../create-local-table.ts';
import { FlexTimeActivityInstanceService } from '../flex-time-activity-instance-service.ts';
import { FlexTimePermissionsService } from '../flex-time-permissions-service.ts';
import { FtmPeriodLocksComponent } from './ftm-period-locks-component.ts';
import { FtmPeriodsMessages } from './ftm-periods-messages.ts';
import { FtmPeriodsPageService } from './ftm-periods-page-service.ts';
import { periodLocks } from './period-locks.ts';
import { SavedPeriodDays } from './saved-period-days.ts';
import { FlexTimeManagerRoutes } from '../ftm-route-names.ts';

const DAYS_AHEAD = 14;

/** The flex periods of some days. Administrators plan them, and teachers add their activities. */
@Component({
  selector: 'sl-ftm-periods',
  imports: [
    DatePipe,
    FormDateRangeComponent,
    FormTextInputComponent,
    FormatTimeRangePipe,
    FtmPeriodLocksComponent,
    NgTemplateOutlet,
    SlBtnComponent,
    SlEmptyStateComponent,
    SlLoadStatusComponent,
    SlMobileCardComponent,
    SlSortHeaderComponent,
  ],
  providers: [FtmPeriodsPageService, QueryParamService],
  templateUrl: './ftm-periods-component.html',
  styleUrls: ['../ftm-page.css', '../ftm-table.css'],
})
export class FtmPeriodsComponent {
  private readonly instances = inject(FlexTimeActivityInstanceService);
  /**
   * Read while the rows are built, so locks and ended periods are worked out again as time passes,
   * without a new load.
   */
  private readonly now = injectNow(MINUTE);
  private readonly personHash = inject(AuthInfoService).authPersonHash;
  private readonly query = inject(QueryParamService);
  private readonly router = inject(Router);
  private readonly savedDays = inject(SavedPeriodDays);
  private readonly today = injectToday();
  protected readonly page = inject(FtmPeriodsPageService);

  protected readonly messages = FtmPeriodsMessages;
  private readonly media = inject(MediaService);
  protected readonly isMobileView = this.media.isMobileView;
  protected readonly isPhone = this.media.isPhone;
  protected readonly canEdit = inject(FlexTimePermissionsService).isFlexTimeAdmin();
  /**
   * The default dates cover today and the 14 days after it. The URL wins where it has a value.
   */
  protected readonly filters = this.query.useQueryParams(() => ({
    ...dateRangeQuerySchema({
      startDate: this.today(),
      endDate: addDays(this.today(), DAYS_AHEAD),
    }),
    title: '',
  }));
  /**
   * Reads the same parameter with an empty default. In `filters` a missing end date is already
   * replaced, so it can't tell whether the URL has one.
   */
  private readonly dateTexts = this.query.useQueryParams({ end_date: '' });
  private readonly hasUrlDates = computed(() => !!this.dateTexts().end_date);
  protected readonly range = computed(() => ({
    start: this.filters().start_date,
    end: this.filters().end_date,
  }));

  /**
   * The search runs on the loaded periods, so typing a title doesn't load them again. Before the
   * first load the list is empty.
   */
  private readonly found = computed(() =>
    (this.page.periods() ?? [])
      .filter(period => this.matchesTitle(period))
      .map(period => this.toRow(period)),
  );
  /**
   * Dates are compared as the start in milliseconds, so periods on the same day are ordered by
   * their time.
   */
  protected readonly table = createLocalTable(
    this.found,
    { title: ({ period }) => period.title, date: ({ period }) => +periodStart(period) },
    { active: 'date', direction: 'asc' },
  );

  protected readonly rows = revealGradually(this.table.sorted);
  /** The period that was just saved, until its row is in view. */
  protected readonly savedId = signal<number | undefined>(undefined);

  constructor() {
    // Runs at first and after each change of the range. The page service ignores a range with the
    // same two times.
    effect(() => {
      const { start, end } = this.range();
      this.page.fetchAll(start, end);
    });

    // Untracked, because includeSavedDays also reads the range and the saved days. The effect is
    // meant to follow just the presence of an end date in the URL.
    effect(() => {
      if (!this.hasUrlDates()) untracked(() => this.includeSavedDays());
    });

    // Injected here, since the callback below runs later, outside the injection context.
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // Waits for rendering, because the row must be in the DOM before it can be scrolled to. It
    // runs again as more rows are revealed or loading ends, until the saved period is among them.
    afterRenderEffect(() => {
      const isShown = this.rows().some(({ period }) => period.id === this.savedId());
      // Periods that are still loading would move the row.
      if (!isShown || this.page.source.isLoading()) return;
      host.querySelector('.saved')!.scrollIntoView({ block: 'nearest' });
      // Resetting the ID ends the search, so later changes of the rows don't scroll the page
      // again.
      this.savedId.set(undefined);
    });
  }

  protected rangeChanged(range: DateRange | null): void {
    // A range that is cleared or half chosen leaves the URL as it is.
    if (!range?.start || !range.end) return;
    void this.query.updateQueryParams({ start_date: range.start, end_date: range.end });
  }

  /**
   * Replaces the URL, so that typing doesn't add a history entry for each change.
   */
  protected titleChange(title: string): void {
    void this.query.updateQueryParams({ title }, { replaceUrl: true });
  }

  /** Without an ID, the editor creates a period. */
  protected async edit(id?: number, isClone?: boolean): Promise<void> {
    const period = await this.page.openModal(id, isClone);
    // Undefined after a deletion or when the editor is closed without saving.
    if (!period) return;
    // Must finish before the ID is set, as a row outside the dates or the search would never show
    // up to be scrolled to.
    await this.includeInFilters(period);
    this.savedId.set(period.id);
  }

  /** Links to this page have no dates, but the user expects to find what they planned for later. */
  private includeSavedDays(): void {
    const { end } = this.range();
    // The current end is part of the comparison, so the range can only grow. With an end of May 25
    // and saved days of May 20 and June 2, the new end is June 2.
    const last = max([end, ...this.savedDays.all()]);
    if (last > end) void this.query.updateQueryParams({ end_date: last }, { replaceUrl: true });
  }

  /** Extends the dates to the period's day, and clears a search that doesn't find the period. */
  private async includeInFilters(period: FlexTimePeriod): Promise<void> {
    // Reduced to midnight, because the start of the range is a day, and the time of the period
    // would distort the comparison with the end.
    const day = startOfDay(periodStart(period));
    const { start, end } = this.range();
    const isOutside = day < start || day > end;
    // Spreading false adds nothing, so a period that is already visible changes no parameter. For
    // a range of May 11 to 25 and a period on June 2, the start stays and the end becomes June 2.
    const changes = {
      ...(isOutside && { start_date: min([start, day]), end_date: max([end, day]) }),
      ...(!this.matchesTitle(period) && { title: '' }),
    };
    await this.query.updateQueryParams(changes, { replaceUrl: true });
  }

  /**
   * Ignores case and outer spaces of the search. An empty search matches each title.
   */
  private matchesTitle({ title }: FlexTimePeriod): boolean {
    return title.toLowerCase().includes(this.filters().title.trim().toLowerCase());
  }

  /**
   * Takes the current dates along, so the activities page opens on the same days, narrowed to this
   * period.
   */
  protected goToActivities({ id }: FlexTimePeriod): void {
    const { start, end } = this.range();
    void this.router.navigate([FlexTimeManagerRoutes.ROOT, FlexTimeManagerRoutes.ACTIVITIES], {
      queryParams: { ...dateRangeToQueryParams({ startDate: start, endDate: end }), period_id: id },
    });
  }

  /**
   * Without an own activity both IDs are undefined, which leaves the editor no current activity to
   * replace.
   */
  protected openMyActivityEdit(
    { id }: FlexTimePeriod,
    own: FlexTimeActivityInstance | undefined,
  ): void {
    this.page.openActivityEditModal({
      id,
      currentInstanceId: own?.id,
      currentActivityId: own?.activityId,
      myActivities: true,
    });
  }

  /**
   * Collects what the table shows for one period. It reads the clock and the signed-in person, so
   * `found` depends on both.
   */
  private toRow(period: FlexTimePeriod) {
    const { totalRegistered, totalSeats } = this.instances.getTotalCounts(period.activityInstances);
    // One activity without a limit has room for everybody, so a number of seats would mislead.
    const hasLimit = totalSeats > 0 && period.activityInstances.every(({ spaces }) => spaces);
    // Takes the first activity whose template was created by the signed-in person; further ones
    // are not considered.
    const own = period.activityInstances.find(
      ({ activity }) => activity?.createdByPerson?.hash === this.personHash(),
    );
    // With 12 registered and 300 seats the text is "12/300", or just "12" without a limit. A
    // period is locked once it has ended, even for administrators. Before that, it is locked only
    // for others, when its activity management is off.
    return {
      period,
      day: periodStart(period),
      locks: periodLocks(period, this.now()),
      registered: formatCount(totalRegistered) + (hasLimit ? `/${formatCount(totalSeats)}` : ''),
      own,
      isLocked:
        hasPeriodEnded(period, this.now()) || !(this.canEdit || period.enableActivityManagement),
    };
  }
}
