import { Injector, inject } from '@angular/core';
import { PermissionsService } from '#app/session';
import { type ReportType, ScheduledReportType } from '#domain/report';
import { Permission } from '#domain/role';
import { isEnumValue } from '#domain/type';
import { REPORT_SCHEDULER } from './report-scheduler.ts';

export function injectReportScheduling() {
  const injector = inject(Injector);
  const permissions = inject(PermissionsService);
  const loadScheduler = inject(REPORT_SCHEDULER);
  return {
    canScheduleReport: (type: ReportType): boolean =>
      !!loadScheduler() &&
      isEnumValue(ScheduledReportType, type) &&
      permissions.hasPermission(Permission.SCHEDULED_REPORTS_MANAGE),

    async scheduleReport(type: ReportType, filter: object): Promise<void> {
      await injector.get(await loadScheduler()!()).scheduleReport(type, filter);
    },
  };
}
