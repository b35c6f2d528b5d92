import { Component, computed, inject, resource } from '@angular/core';
import { Router } from '@angular/router';
import { HALL_PASSES_CHANGED, HallPassService } from '#app/school/hall-pass';
import { AuthInfoService, SorlaFacade } from '#app/session';
import { StatsService, type UserStats } from '#app/shared/stats';
import { NavigationService } from '#app/shell/navigation';
import { ModuleToggleKey } from '#domain/sorla';
import { ToolsRoutes } from '#domain/tools';
import { SlBtnComponent } from '#ui/button';
import { SlLoadStatusComponent } from '#ui/load-status';
import { refreshOn } from '#ui/stream-manager';
import { ToolsActionCatalog, type ToolActionKey } from './actions/tools-action-catalog.ts';
import { ToolsActionsHeaderComponent } from './cards/tools-actions-header-component.ts';
import { ToolsGroupsComponent } from './cards/tools-groups-component.ts';
import { ToolsMetricsCardComponent } from './cards/tools-metrics-card-component.ts';
import { ToolsStatsPlaceholderComponent } from './cards/tools-stats-placeholder-component.ts';
import { ToolsStickersComponent } from './cards/tools-stickers-component.ts';
import { ToolsTodayComponent } from './cards/tools-today-component.ts';
import { ToolsDashboardMessages } from './tools-dashboard-messages.ts';
import type { ToolsMetric } from './tools-metric.ts';

interface StudentMetric {
  readonly metric: ToolsMetric;
  readonly id: string;
  readonly count: Exclude<keyof UserStats, '$typeName'>;
  readonly needs: 'behaviors' | 'consequences' | 'flexTime';
  readonly target: string;
}

const { ROOT, BEHAVIOURS, FLEX_TIME, POINTS, YOUR_POINTS } = ToolsRoutes;

const METRICS: readonly StudentMetric[] = [
  {
    metric: 'redeem-points',
    id: 'redeemable-points',
    count: 'redeemablePointCount',
    needs: 'behaviors',
    target: `${ROOT}/${POINTS}/${YOUR_POINTS}`,
  },
  {
    metric: 'overdue-consequence',
    id: 'overdue-consequences',
    count: 'overdueConsequenceCount',
    needs: 'consequences',
    target: `${ROOT}/${BEHAVIOURS}`,
  },
  {
    metric: 'active-consequence',
    id: 'active-consequences',
    count: 'activeConsequenceCount',
    needs: 'consequences',
    target: `${ROOT}/${BEHAVIOURS}`,
  },
  {
    metric: 'unregistered-periods',
    id: 'unregistered-periods',
    count: 'unregisteredPeriodCount',
    needs: 'flexTime',
    target: `${ROOT}/${FLEX_TIME}`,
  },
];

const ACTIONS: readonly ToolActionKey[] = [
  'create_hall_pass',
  'self_check_in',
  'assign_praise',
  'assign_guidance',
];

@Component({
  selector: 'sl-st-my-tools',
  imports: [
    SlBtnComponent,
    SlLoadStatusComponent,
    ToolsActionsHeaderComponent,
    ToolsGroupsComponent,
    ToolsMetricsCardComponent,
    ToolsStatsPlaceholderComponent,
    ToolsStickersComponent,
    ToolsTodayComponent,
  ],
  templateUrl: './student-tools-dashboard-component.html',
  styleUrl: './dashboard.css',
  host: {
    class: 'halves',
    '[class.no-schedule]': '!hasSchedule()',
    '[class.one-metric]': 'metrics().length === 1',
  },
})
export class StudentToolsDashboardComponent {
  private readonly catalog = inject(ToolsActionCatalog);
  private readonly hallPasses = inject(HallPassService);
  private readonly navigation = inject(NavigationService);
  private readonly ownHash = inject(AuthInfoService).authPersonHash;
  private readonly router = inject(Router);
  private readonly service = inject(StatsService);

  protected readonly messages = ToolsDashboardMessages;
  protected readonly person = inject(AuthInfoService).authPerson;
  protected readonly sorla = inject(SorlaFacade);

  protected readonly actions = computed(() =>
    this.catalog.usableActions().filter(({ key }) => ACTIONS.includes(key)),
  );
  protected readonly metrics = computed(() => {
    const behaviors = this.sorla.getModuleEnabled(ModuleToggleKey.TRACKING_ENABLED);
    const isOn = {
      behaviors,
      consequences: behaviors && this.sorla.getSetting('BM_CONSEQUENCE_ENABLE'),
      flexTime: this.sorla.getModuleEnabled(ModuleToggleKey.FLEX_TIME_ENABLED),
    };
    return METRICS.filter(({ needs }) => isOn[needs]);
  });
  protected readonly stats = resource({
    params: () => this.ownHash() || undefined,
    loader: ({ params }) => this.service.getStatsForUser(params),
  });
  protected readonly passes = resource({
    params: () => this.ownHash() || undefined,
    loader: ({ params }) => this.hallPasses.getHallPassesForRecipient(params),
  });

  constructor() {
    refreshOn(HALL_PASSES_CHANGED, this.passes);
  }

  protected readonly hasSchedule = () => this.navigation.canOpen('tools/schedule');
  protected readonly canOpen = (path: string) => this.navigation.canOpen(path);
  protected readonly atLeastZero = (count: number) => Math.max(0, count);

  protected async open(path: string): Promise<void> {
    await this.router.navigateByUrl(`/${path}`);
  }
}
