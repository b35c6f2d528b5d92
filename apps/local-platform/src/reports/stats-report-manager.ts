/*
 * Serves reports page by page and exports them whole as CSV. Both ways run the same report code,
 * which checks the caller's rights and applies filters and order. A short export is streamed in
 * the answer, while a long one is stored as a past report and announced to the caller by a
 * notification.
 */
import { NotificationType } from '#domain/notification/notification-type.ts';
import { PastReportStatus } from '#domain/report/past-report-status.ts';
import { StatsReportManager } from '#generated/services/stats_report_manager';
import { callerOf } from '../caller.ts';
import { clock } from '../clock.ts';
import { exportFile } from '../lists/export-file.ts';
import { notify } from '../notifications/notify.ts';
import { platformService } from '../platform-service.ts';
import { pastReports } from '../scheduled-reports/past-reports.ts';
import { scopeOf } from '../scheduled-reports/report-scope.ts';
import type { Person, School } from '../school.ts';
import { type ReportFile, reportFile, reportPage } from './run-report.ts';

const MOST_STREAMED_ROWS = 20_000;

// Each report checks its own permissions.
const access = { getReport: 'signed in', exportReport: 'signed in' } as const;

/** Provides all reports that are registered with `defineReport`. */
export const statsReportManager = platformService(StatsReportManager, access, school => ({
  getReport: (request, context) => reportPage(school, callerOf(context), request),

  async *exportReport(request, context) {
    const caller = callerOf(context);
    const file = reportFile(school, caller, request);
    // The first line of the table is the header. A table of 20,001 lines therefore has 20,000 rows
    // and is still streamed.
    const rowCount = file.table.length - 1;
    // In this case the stream ends without any content, and the notification is the caller's only
    // way to the file.
    if (rowCount > MOST_STREAMED_ROWS) deliverAsLongJob(school, caller, file);
    else yield* exportFile(`${file.name}.csv`, file.table);
  },
}));

function deliverAsLongJob(school: School, caller: Person, file: ReportFile): void {
  const { id, name, status } = pastReports(school).add({
    name: file.name,
    date: clock.now(),
    status: PastReportStatus.Success,
    scheduledReportId: 0,
    exportedType: file.type,
    ...scopeOf(school, caller),
    recipients: [],
    // The function holds on to the finished table, so a download shows the rows as they were at
    // the export.
    file: () => file,
  });
  // The report has to be stored first, because the notification carries its new ID.
  notify(school, [caller], {
    notificationType: NotificationType.EXPORT_REPORT,
    title: 'Your report is ready',
    body: `${name} can now be downloaded.`,
    metadata: { id, name, status },
  });
}
