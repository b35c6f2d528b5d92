import { InjectionToken, Injector, type Type, inject } from '@angular/core';
import { PermissionsService } from '#app/session';
import { type ReportType, ScheduledReportType } from '#domain/report';
import { Permission } from '#domain/role';
import { isEnumValue } from '#domain/type';

/** Opens the editor of scheduled reports, filled in from a report page's filter. */
export interface ReportScheduler {
  scheduleReport(type: ReportType, filter: object): unknown;
}

/** The editor lives above the features, so the wiring provides it. Without it there is no button. */
export const REPORT_SCHEDULER = new InjectionToken<() => Promise<Type<ReportScheduler>>>(
  'REPORT_SCHEDULER',
);

export function injectReportScheduling() {
  const injector = inject(Injector);
  const permissions = inject(PermissionsService);
  const loadScheduler = inject(REPORT_SCHEDULER, { optional: true });
  return {
    canScheduleReport: (type: ReportType): boolean =>
      !!loadScheduler &&
      isEnumValue(ScheduledReportType, type) &&
      permissions.hasPermission(Permission.SCHEDULED_REPORTS_MANAGE),

    async scheduleReport(type: ReportType, filter: object): Promise<void> {
      await injector.get(await loadScheduler!()).scheduleReport(type, filter);
    },
  };
}
