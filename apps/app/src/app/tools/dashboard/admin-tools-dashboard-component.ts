import { Component, inject, resource, signal } from '@angular/core';
import { Router } from '@angular/router';
import { AuthInfoService, SorlaFacade } from '#app/session';
import { type SorlaStats, StatsService } from '#app/shared/stats';
import { NavigationService } from '#app/shell/navigation';
import { PointsManagerRoutes } from '#domain/points';
import { ReportType } from '#domain/report';
import { ModuleToggleKey, SorlaManagerRoutes } from '#domain/sorla';
import { SlLoadStatusComponent } from '#ui/load-status';
import { FormSelectComponent } from '#ui/select';
import { ToolsFavoriteActionsComponent } from './actions/tools-favorite-actions-component.ts';
import { ToolsActionsHeaderComponent } from './cards/tools-actions-header-component.ts';
import { ToolsGroupsComponent } from './cards/tools-groups-component.ts';
import { ToolsMetricsCardComponent } from './cards/tools-metrics-card-component.ts';
import { ToolsStatsPlaceholderComponent } from './cards/tools-stats-placeholder-component.ts';
import { ToolsStickersComponent } from './cards/tools-stickers-component.ts';
import { ToolsTodayComponent } from './cards/tools-today-component.ts';
import { ToolsDashboardMessages } from './tools-dashboard-messages.ts';
import type { ToolsMetric } from './tools-metric.ts';
import { USAGE_STATS_PERIOD_OPTIONS, type UsageStatsPeriod } from './usage-stats-period.ts';

interface UsageMetric {
  readonly metric: ToolsMetric;
  readonly id: string;
  readonly count: Exclude<keyof SorlaStats, '$typeName'>;
  readonly module?: ModuleToggleKey;
  /** The report that lists what is counted. */
  readonly target: string;
}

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

@Component({
  selector: 'sl-at-my-tools',
  imports: [
    FormSelectComponent,
    SlLoadStatusComponent,
    ToolsActionsHeaderComponent,
    ToolsFavoriteActionsComponent,
    ToolsGroupsComponent,
    ToolsMetricsCardComponent,
    ToolsStatsPlaceholderComponent,
    ToolsStickersComponent,
    ToolsTodayComponent,
  ],
  templateUrl: './admin-tools-dashboard-component.html',
  styleUrl: './dashboard.css',
  styles: `
    .stats {
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: 1rem;
    }
    .stats h2 {
      margin: 0;
      font: var(--sl-type-header-sm);
    }
    sl-form-select {
      width: 11rem;
    }
  `,
  host: { '[class.no-schedule]': '!hasSchedule()' },
})
export class AdminToolsDashboardComponent {
  private readonly navigation = inject(NavigationService);
  private readonly router = inject(Router);
  private readonly service = inject(StatsService);

  protected readonly messages = ToolsDashboardMessages;
  protected readonly metrics = METRICS;
  protected readonly periods = USAGE_STATS_PERIOD_OPTIONS;
  protected readonly period = signal<UsageStatsPeriod>('LAST_7_DAYS');
  protected readonly person = inject(AuthInfoService).authPerson;
  protected readonly sorla = inject(SorlaFacade);

  protected readonly stats = resource({
    params: () => ({ hash: this.sorla.sorlaInfo()?.hash, period: this.period() }),
    loader: async ({ params }) => {
      const { getRange } = this.periods.find(({ value }) => value === params.period)!;
      const stats = await this.service.getSorlaStats(getRange());
      if (!stats) throw new Error('No usage stats');
      return stats;
    },
  });

  protected readonly hasSchedule = () => this.navigation.canOpen('tools/schedule');
  protected readonly canOpen = (path: string) => this.navigation.canOpen(path);

  protected async open(path: string): Promise<void> {
    await this.router.navigateByUrl(`/${path}`);
  }
}
