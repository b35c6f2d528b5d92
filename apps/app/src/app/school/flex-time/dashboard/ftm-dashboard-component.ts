import { DatePipe } from '@angular/common';
import {
  Component,
  computed,
  effect,
  inject,
  linkedSignal,
  resource,
  signal,
  untracked,
} from '@angular/core';
import { Router } from '@angular/router';
import { endOfDay, subSeconds } from 'date-fns';
import { QueryParamService } from '#app/core/query-params/query-param-service.ts';
import { createAutoRefresh } from '#app/shared/auto-refresh/create-auto-refresh.ts';
import { RefreshControlsComponent } from '#app/shared/auto-refresh/components/refresh-controls-component.ts';
import type { FlexTimePeriod } from '#generated/flex_time';
import { SlChipComponent } from '#ui/chip/sl-chip-component.ts';
import { FormDateComponent } from '#ui/date/form-date-component.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { revealGradually } from '#ui/list/reveal-gradually.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { refreshOn } from '#ui/stream-manager/refresh-on.ts';
import { FormatTimeRangePipe } from '#ui/time/format-time-pipe.ts';
import { MINUTE, injectNow } from '#ui/time/inject-now.ts';
import { injectToday } from '#ui/time/inject-today.ts';
import { teacherOptions } from '../teacher-options.ts';
import { lastLoaded } from '#ui/last-loaded/last-loaded.ts';
import { flexReportLink } from '../reports/flex-report-query.ts';
import { FlexTimePeriodsService } from '../flex-time-periods-service.ts';
import { FLEX_REGISTRATIONS_CHANGED } from '../flex-time-registration-service.ts';
import { instanceToTile, periodStatus, periodToTile } from './dashboard-tile.ts';
import { type DashboardReport, FtmDashboardCardComponent } from './ftm-dashboard-card-component.ts';
import { FtmDashboardMessages } from './ftm-dashboard-messages.ts';

interface LoadedPeriods {
  readonly periods: readonly FlexTimePeriod[];
  readonly loadedAt: Date;
}

/** Whether a period has started or ended since the load. This changes its counts. */
const isOutdated = ({ periods, loadedAt }: LoadedPeriods, now: Date): boolean =>
  periods.some(one => periodStatus(one, loadedAt).text !== periodStatus(one, now).text);

/** The periods and activities of one day, with the numbers of registered and present students. */
@Component({
  selector: 'sl-ftm-dashboard',
  imports: [
    DatePipe,
    FormDateComponent,
    FormSelectComponent,
    FormatTimeRangePipe,
    FtmDashboardCardComponent,
    RefreshControlsComponent,
    SlChipComponent,
    SlEmptyStateComponent,
    SlLoadStatusComponent,
  ],
  providers: [QueryParamService],
  templateUrl: './ftm-dashboard-component.html',
  styleUrl: '../ftm-page.css',
  styles: `
    .bar {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: 0.75rem;
    }
    .bar > :last-child {
      margin-left: auto;
    }
    h2 span {
      font: var(--sl-type-body-sm);
      color: var(--sl-text-muted);
    }
    .cards {
      display: grid;
      grid-template-columns: repeat(auto-fill, minmax(min(16rem, 100%), 1fr));
      gap: 0.75rem;
    }
  `,
})
export class FtmDashboardComponent {
  private readonly now = injectNow(MINUTE);
  private readonly second = injectNow();
  /**
   * A time that the backend has certainly reached, although this device's clock may be ahead. At the
   * start of a period, an earlier load would still count nobody.
   */
  private readonly backendTime = computed(() => subSeconds(this.second(), 10));
  private readonly periodsService = inject(FlexTimePeriodsService);
  private readonly query = inject(QueryParamService);
  private readonly router = inject(Router);
  private readonly today = injectToday();
  private readonly timeRange = new FormatTimeRangePipe();

  protected readonly messages = FtmDashboardMessages;
  private readonly params = this.query.useQueryParams(() => ({ date: this.today() }));
  protected readonly activeDate = computed(() => this.params().date, {
    equal: (a, b) => +a === +b,
  });

  protected readonly source = resource({
    params: this.activeDate,
    loader: async ({ params: day }): Promise<LoadedPeriods> => {
      const loadedAt = untracked(this.backendTime);
      return { periods: await this.periodsService.fetchAll(day, day, false, true), loadedAt };
    },
  });
  /** The counts stay if a refresh fails. */
  private readonly loaded = lastLoaded(this.source, this.activeDate);
  protected readonly periods = computed(() => this.loaded()?.periods);
  protected readonly autoRefresh = createAutoRefresh({
    storageKey: 'flexTimeDashboardAutoRefresh',
    refresh: () => this.source.reload(),
  });

  protected readonly periodTiles = computed(() =>
    (this.periods() ?? []).map(period =>
      periodToTile(period, this.now(), this.timeRange.transform(period)),
    ),
  );
  /**
   * After each load, the first period is selected again. The load that follows the start or end of a
   * period keeps the selection, because nobody has asked for it.
   */
  protected readonly periodFilter = linkedSignal<LoadedPeriods | undefined, number | undefined>({
    source: this.loaded,
    computation: (loaded, previous) => {
      const before = previous?.source;
      const isKept =
        loaded &&
        before &&
        isOutdated(before, loaded.loadedAt) &&
        loaded.periods.some(({ id }) => id === previous.value);
      return isKept ? previous.value : (loaded?.periods[0]?.id ?? previous?.value);
    },
  });
  protected readonly teacher = signal<string | null>(null);
  protected readonly teachers = computed(() =>
    teacherOptions(
      (this.periods() ?? []).flatMap(period =>
        period.activityInstances.map(({ activity }) => activity),
      ),
    ),
  );
  private readonly activityTiles = computed(() =>
    (this.periods() ?? [])
      .filter(({ id }) => id === this.periodFilter())
      .flatMap(({ activityInstances }) => activityInstances.map(instanceToTile)),
  );
  protected readonly shownActivities = computed(() => {
    const teacher = this.teacher();
    return this.activityTiles().filter(({ teacherHash }) => !teacher || teacherHash === teacher);
  });

  protected readonly activityCards = revealGradually(this.shownActivities);

  constructor() {
    refreshOn(FLEX_REGISTRATIONS_CHANGED, this.source);
    effect(() => {
      if (this.source.isLoading() || !this.source.hasValue()) return;
      const isDue = isOutdated(this.source.value(), this.backendTime());
      if (isDue) untracked(() => this.source.reload());
    });
  }

  protected dateChanged(date: Date): void {
    void this.query.updateQueryParams({ date });
  }

  protected goToReports({ type, periodId, activityId, statuses }: DashboardReport): void {
    const day = this.activeDate();
    const { commands, extras } = flexReportLink(
      type,
      { startDate: day, endDate: endOfDay(day) },
      {
        periods: [periodId],
        activities: activityId ? [activityId] : [],
        ...(statuses && { checkinStatuses: statuses }),
      },
    );
    void this.router.navigate(commands, extras);
  }
}
