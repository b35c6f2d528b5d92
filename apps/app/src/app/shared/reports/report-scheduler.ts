import { InjectionToken, type Type } from '@angular/core';
import type { ReportType } from '#domain/report';

/** Opens the editor of scheduled reports, filled in from a report page's filter. */
export interface ReportScheduler {
  scheduleReport(type: ReportType, filter: object): unknown;
}

/** The editor lives above the features, so the wiring provides it. Without it there is no button. */
export const REPORT_SCHEDULER = new InjectionToken<() => Promise<Type<ReportScheduler>>>(
  'REPORT_SCHEDULER',
);
