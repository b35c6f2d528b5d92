import { inject } from '@angular/core';
import { REPORT_FAMILIES } from '../admin/scheduled-reports/report-families.ts';
import { ReportLinkService } from '../admin/scheduled-reports/report-link-service.ts';
import { REPORT_SCHEDULER } from '../shared/reports/report-scheduler.ts';

/**
 * Connects the report pages with the editor of scheduled reports, and handles links to report
 * files.
 */
export function connectScheduledReports(): void {
  inject(REPORT_SCHEDULER).set(
    async () =>
      (await import('../admin/scheduled-reports/report-actions-service.ts')).ReportActionsService,
  );
  inject(REPORT_FAMILIES).set(
    async () => (await import('../report-family-registry.ts')).ReportFamilyRegistry,
  );
  inject(ReportLinkService).startup();
}
