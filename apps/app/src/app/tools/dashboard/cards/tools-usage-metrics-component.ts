/*
 * Shows a row of figures for a chosen period, where pressing a figure opens the matching report.
 * The period lives in the URL query, not in a field: the select writes it there, `period` derives
 * the option from it, and `stats` loads again when that option changes. `METRICS` ties each figure
 * to its count in the loaded stats, its module toggle and its report. The cards appear only once
 * `stats` has a value; the period in force when a card is pressed also sets the report's dates.
 */
import { Component, computed, inject, resource } from '@angular/core';
import { Router } from '@angular/router';
import { QueryParamService } from '#app/core/query-params/query-param-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { type SorlaStats, StatsService } from '#app/shared/stats/stats-service.ts';
import { NavigationService } from '#app/shell/navigation/navigation-service.ts';
import { GRANTED_PASS_STATUSES } from '#domain/hall-pass/hall-pass-status.ts';
import { PointsManagerRoutes } from '#domain/points/points-manager-routes.ts';
import { ReportType } from '#domain/report/report-type.ts';
import { ReportQueryParam, dateRangeToQueryParams } from '#domain/report/report-date-range.ts';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import { SorlaManagerRoutes } from '#domain/sorla/sorla-manager-routes.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { injectToday } from '#ui/time/inject-today.ts';
import { ToolsDashboardMessages } from '../tools-dashboard-messages.ts';
import type { ToolsMetric } from '../tools-metric.ts';
import { USAGE_STATS_PERIOD_OPTIONS } from '../usage-stats-period.ts';
import { ToolsMetricsCardComponent } from './tools-metrics-card-component.ts';
import { ToolsStatsPlaceholderComponent } from './tools-stats-placeholder-component.ts';

const { STAT_RANGE_PRESET } = ReportQueryParam;

/**
 * Describes one card: which figure it shows, where its number comes from and what a press opens.
 */
interface UsageMetric {
  readonly metric: ToolsMetric;
  /**
   * Becomes the end of the card's element id, as in `tools-dashboard-click-metric-hallpass`. It
   * can differ from `metric` (`check-in` has `checkin`), so neither can be derived from the other.
   */
  readonly id: string;
  /**
   * The field of the loaded stats that the template reads for this card. `$typeName` is excluded
   * because it names the message type and is not a figure.
   */
  readonly count: Exclude<keyof SorlaStats, '$typeName'>;
  /**
   * The toggle that must be on for the card to count as enabled. Without one, as for active users,
   * the card is enabled whatever the toggles say.
   */
  readonly module?: ModuleToggleKey;
  /** The report that lists the counted items. */
  readonly target: string;
  /** Limits the report to the counted items. */
  readonly filter?: Readonly<Record<string, string>>;
}

/**
 * The cards appear in this order, and the length also sets how many placeholders show during
 * loading. Points and behavior share one toggle, so they are switched on and off together.
 */
const METRICS: readonly UsageMetric[] = [
  {
    metric: 'active-users',
    id: 'active-users',
    count: 'activeUserCount',
    target: `${SorlaManagerRoutes.ROOT}/${SorlaManagerRoutes.REPORTS}`,
  },
  {
    metric: 'hall-pass',
    id: 'hallpass',
    count: 'hallPassCount',
    module: ModuleToggleKey.HALLPASS_ENABLED,
    target: `hall-pass/reports/${ReportType.HALL_PASS_HISTORY}`,
    filter: { status: JSON.stringify(GRANTED_PASS_STATUSES) },
  },
  {
    metric: 'check-in',
    id: 'checkin',
    count: 'checkinCount',
    module: ModuleToggleKey.CHECKIN_ENABLED,
    target: `checkin/reports/${ReportType.CHECKIN_HISTORY}`,
  },
  {
    metric: 'points',
    id: 'points',
    count: 'pointCount',
    module: ModuleToggleKey.TRACKING_ENABLED,
    target: `${PointsManagerRoutes.ROOT}/${PointsManagerRoutes.REPORTS}/${ReportType.POINTS_HISTORY}`,
  },
  {
    metric: 'behavior',
    id: 'behaviors',
    count: 'behaviorCount',
    module: ModuleToggleKey.TRACKING_ENABLED,
    target: `behaviors/reports/${ReportType.PBIS_HISTORY}`,
  },
];

/** Figures about what happened in the Sorla lately. Each opens its report. */
@Component({
  selector: 'sl-tools-usage-metrics',
  imports: [
    FormSelectComponent,
    SlLoadStatusComponent,
    ToolsMetricsCardComponent,
    ToolsStatsPlaceholderComponent,
  ],
  template: `
    <header>
      <h2>{{ messages.USAGE_STATS }}</h2>
      <!-- Read-only instead of disabled while it loads: a disabled field would lose the focus. -->
      <sl-form-select
        [ariaLabel]="messages.PERIOD"
        [options]="periods"
        [loading]="stats.isLoading()"
        [readonly]="stats.isLoading()"
        [value]="period().value"
        (valueChange)="setPeriod($event)"
      />
    </header>
    <div class="metrics">
      <sl-load-status [source]="stats" [failed]="messages.USAGE_LOAD_ERROR">
        <sl-tools-stats-placeholder [quantity]="metrics.length" />
      </sl-load-status>
      @if (stats.hasValue()) {
        @for (one of metrics; track one.metric) {
          <sl-tools-metrics-card
            [metric]="one.metric"
            [id]="'tools-dashboard-click-metric-' + one.id"
            [value]="stats.value()[one.count]"
            [disabled]="!navigation.canOpen(one.target)"
            [moduleEnabled]="!one.module || sorla.getModuleEnabled(one.module)"
            (pressed)="open(one)"
          />
        }
      }
    </div>
  `,
  providers: [QueryParamService],
  styleUrl: './metrics.css',
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 1rem;
    }
    header {
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: 1rem;
    }
    h2 {
      margin: 0;
      font: var(--sl-type-header-sm);
    }
    sl-form-select {
      width: 11rem;
    }
  `,
})
export class ToolsUsageMetricsComponent {
  /**
   * Comes from this component's own `providers`, so each instance of the component has its own. It
   * must stay above `params`, whose initializer calls it at once.
   */
  private readonly query = inject(QueryParamService);
  private readonly router = inject(Router);
  private readonly service = inject(StatsService);
  private readonly today = injectToday();

  protected readonly messages = ToolsDashboardMessages;
  protected readonly metrics = METRICS;
  protected readonly navigation = inject(NavigationService);
  protected readonly periods = USAGE_STATS_PERIOD_OPTIONS;
  private readonly params = this.query.useQueryParams({ [STAT_RANGE_PRESET]: '' });
  /**
   * A preset in the URL that matches no option falls back to the first one: `LAST_90_DAYS` gives
   * the last 7 days. The select and the loader therefore have a valid option whatever the URL
   * holds.
   */
  protected readonly period = computed(
    () =>
      this.periods.find(({ value }) => value === this.params()[STAT_RANGE_PRESET]) ??
      this.periods[0],
  );
  protected readonly sorla = inject(SorlaFacade);

  /**
   * The template checks `hasValue()` before it reads `value()`, because there are no figures to
   * read while a load runs or after one has failed.
   */
  protected readonly stats = resource({
    // The loader doesn't use these values; they are here to trigger it. Reads inside a loader are
    // not tracked, so a new Sorla, period or day would leave old figures on screen if it were
    // missing here. The object itself is never undefined, so loading starts even before the hash
    // is known.
    params: () => ({
      hash: this.sorla.sorlaInfo()?.hash,
      period: this.period().value,
      today: this.today(),
    }),
    loader: async () => {
      const stats = await this.service.getSorlaStats(this.period().getRange());
      // Throwing puts the resource in its error state. Returning the missing result would count as
      // a successful load without figures, and no error would show.
      if (!stats) throw new Error('No usage stats');
      return stats;
    },
  });

  /** Stored in the URL, so that Back from a report shows the same figures. */
  protected setPeriod(period: unknown): void {
    // Nothing is set locally. The new preset comes back through `params`, which changes `period`
    // and so starts the next load.
    void this.query.updateQueryParams({ [STAT_RANGE_PRESET]: period });
  }

  /** The report covers the same days as the figures. */
  protected async open({ target, filter }: UsageMetric): Promise<void> {
    // The filter is spread last, so it would win over a date parameter of the same name. For hall
    // passes it adds `status`, which limits the report to the granted statuses.
    const queryParams = { ...dateRangeToQueryParams(this.period().getRange()), ...filter };
    // The slash makes the path absolute. Targets are stored without it because `canOpen` is given
    // the same string in the template.
    await this.router.navigate([`/${target}`], { queryParams });
  }
}
