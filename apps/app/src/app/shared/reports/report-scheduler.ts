import { InjectionToken, type Type, signal } from '@angular/core';
import type { ReportType } from '#domain/report/report-type.ts';

/** Opens the editor of scheduled reports with the filter of a report page. */
export interface ReportScheduler {
  scheduleReport(type: ReportType, filter: object): unknown;
}

type LoadScheduler = () => Promise<Type<ReportScheduler>>;

/**
 * The editor belongs to an area above the features, so it is set at start-up. Until then, the
 * button is hidden.
 */
export const REPORT_SCHEDULER = new InjectionToken('REPORT_SCHEDULER', {
  providedIn: 'root',
  factory: () => signal<LoadScheduler | undefined>(undefined),
});
