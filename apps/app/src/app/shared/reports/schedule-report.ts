/*
 * Tells whether the user may schedule a report type, and passes the type and filter on to the
 * registered scheduler.
 */
import { Injector, inject } from '@angular/core';
import { PermissionsService } from '#app/session/permissions-service.ts';
import type { ReportType } from '#domain/report/report-type.ts';
import { ScheduledReportType } from '#domain/report/scheduled-report-type.ts';
import { Permission } from '#domain/role/permission.ts';
import { isEnumValue } from '#domain/type/enum-value.ts';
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
      // Call this only after `canScheduleReport` returned true, since calling an undefined loader
      // throws. The injector was captured earlier because `inject` doesn't work after an `await`.
      await injector.get(await loadScheduler()!()).scheduleReport(type, filter);
    },
  };
}
