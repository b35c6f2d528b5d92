import { type Signal, computed, inject } from '@angular/core';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import type { UserStats } from '#app/shared/stats/stats-service.ts';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import { ToolsRoutes } from '#domain/tools/tools-routes.ts';
import type { ToolsMetric } from '../tools-metric.ts';

export interface StudentMetric {
  readonly metric: ToolsMetric;
  readonly id: string;
  readonly count: Exclude<keyof UserStats, '$typeName'>;
  readonly needs: 'behaviors' | 'consequences' | 'flexTime';
  /** The person's page that lists the counted items. */
  readonly target: string;
}

const { BEHAVIOURS, FLEX_TIME, POINTS, YOUR_POINTS } = ToolsRoutes;

const METRICS: readonly StudentMetric[] = [
  {
    metric: 'redeem-points',
    id: 'redeemable-points',
    count: 'redeemablePointCount',
    needs: 'behaviors',
    target: `${POINTS}/${YOUR_POINTS}`,
  },
  {
    metric: 'overdue-consequence',
    id: 'overdue-consequences',
    count: 'overdueConsequenceCount',
    needs: 'consequences',
    target: BEHAVIOURS,
  },
  {
    metric: 'active-consequence',
    id: 'active-consequences',
    count: 'activeConsequenceCount',
    needs: 'consequences',
    target: BEHAVIOURS,
  },
  {
    metric: 'unregistered-periods',
    id: 'unregistered-periods',
    count: 'unregisteredPeriodCount',
    needs: 'flexTime',
    target: FLEX_TIME,
  },
];

/** The figures about a student, from the modules that the Sorla uses. */
export function injectStudentMetrics(): Signal<readonly StudentMetric[]> {
  const sorla = inject(SorlaFacade);
  return computed(() => {
    const behaviors = sorla.getModuleEnabled(ModuleToggleKey.TRACKING_ENABLED);
    const isOn = {
      behaviors,
      consequences: behaviors && sorla.getSetting('BM_CONSEQUENCE_ENABLE'),
      flexTime: sorla.getModuleEnabled(ModuleToggleKey.FLEX_TIME_ENABLED),
    };
    return METRICS.filter(({ needs }) => isOn[needs]);
  });
}
