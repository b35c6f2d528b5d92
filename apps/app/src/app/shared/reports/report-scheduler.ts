import { InjectionToken, type Type, signal } from '@angular/core';
import type { ReportType } from '#domain/report/report-type.ts';

/** Opens the editor of scheduled reports, filled in from a report page's filter. */
export interface ReportScheduler {
  scheduleReport(type: ReportType, filter: object): unknown;
}

type LoadScheduler = () => Promise<Type<ReportScheduler>>;

/** The editor lives above the features, so the wiring sets it. Until then there is no button. */
export const REPORT_SCHEDULER = new InjectionToken('REPORT_SCHEDULER', {
  providedIn: 'root',
  factory: () => signal<LoadScheduler | undefined>(undefined),
});
