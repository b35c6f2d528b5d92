import { DatePipe, NgTemplateOutlet } from '@angular/common';
import { Component, computed, effect, inject } from '@angular/core';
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
  private readonly now = injectNow(MINUTE);
  private readonly personHash = inject(AuthInfoService).authPersonHash;
  private readonly query = inject(QueryParamService);
  private readonly router = inject(Router);
  private readonly today = injectToday();
  protected readonly page = inject(FtmPeriodsPageService);

  protected readonly messages = FtmPeriodsMessages;
  private readonly media = inject(MediaService);
  protected readonly isMobileView = this.media.isMobileView;
  protected readonly isPhone = this.media.isPhone;
  protected readonly canEdit = inject(FlexTimePermissionsService).isFlexTimeAdmin();
  protected readonly filters = this.query.useQueryParams(() => ({
    ...dateRangeQuerySchema({
      startDate: this.today(),
      endDate: addDays(this.today(), DAYS_AHEAD),
    }),
    title: '',
  }));
  protected readonly range = computed(() => ({
    start: this.filters().start_date,
    end: this.filters().end_date,
  }));

  private readonly found = computed(() => {
    const text = this.filters().title.trim().toLowerCase();
    return (this.page.periods() ?? [])
      .filter(({ title }) => title.toLowerCase().includes(text))
      .map(period => this.toRow(period));
  });
  protected readonly table = createLocalTable(
    this.found,
    { title: ({ period }) => period.title, date: ({ period }) => +periodStart(period) },
    { active: 'date', direction: 'asc' },
  );

  protected readonly rows = revealGradually(this.table.sorted);

  constructor() {
    effect(() => {
      const { start, end } = this.range();
      this.page.fetchAll(start, end);
    });
  }

  protected rangeChanged(range: DateRange | null): void {
    if (!range?.start || !range.end) return;
    void this.query.updateQueryParams({ start_date: range.start, end_date: range.end });
  }

  protected titleChange(title: string): void {
    void this.query.updateQueryParams({ title }, { replaceUrl: true });
  }

  /** Without an ID, the editor creates a period. */
  protected async edit(id?: number, isClone?: boolean): Promise<void> {
    const period = await this.page.openModal(id, isClone);
    if (period) this.includeDay(startOfDay(periodStart(period)));
  }

  /** Shows a period that was just saved for a day outside the page's dates. */
  private includeDay(day: Date): void {
    const { start, end } = this.range();
    if (day < start || day > end) {
      const dates = { start_date: min([start, day]), end_date: max([end, day]) };
      void this.query.updateQueryParams(dates, { replaceUrl: true });
    }
  }

  protected goToActivities({ id }: FlexTimePeriod): void {
    const { start, end } = this.range();
    void this.router.navigate([FlexTimeManagerRoutes.ROOT, FlexTimeManagerRoutes.ACTIVITIES], {
      queryParams: { ...dateRangeToQueryParams({ startDate: start, endDate: end }), period_id: id },
    });
  }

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

  private toRow(period: FlexTimePeriod) {
    const { totalRegistered, totalSeats } = this.instances.getTotalCounts(period.activityInstances);
    // One activity without a limit has room for everybody, so a number of seats would mislead.
    const hasLimit = totalSeats > 0 && period.activityInstances.every(({ spaces }) => spaces);
    const own = period.activityInstances.find(
      ({ activity }) => activity?.createdByPerson?.hash === this.personHash(),
    );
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
