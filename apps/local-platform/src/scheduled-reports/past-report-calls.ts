/*
 * Lists a school's past reports, and returns or offers for download a single one, always limited
 * to what the caller may read. A download puts the spreadsheet into the `workbooks` that
 * `pastReportFiles` reads from, and answers with a signed URL instead of the content.
 */
import { Code, ConnectError } from '@connectrpc/connect';
import { toDateTime } from '#domain/date/proto-date-converters.ts';
import { StatsReportManager } from '#generated/services/stats_report_manager';
import { callerOf } from '../caller.ts';
import { signedFileUrl } from '../hosted/serve-files.ts';
import { toWorkbook } from '../lists/to-workbook.ts';
import { platformService } from '../platform-service.ts';
import type { Person } from '../school.ts';
import { type StoredPastReport, mayReadPastReport, pastReports } from './past-reports.ts';

// The rights depend on the report, so the calls check them.
const access = {
  listPastReports: 'signed in',
  getPastReport: 'signed in',
  downloadPastReport: 'signed in',
} as const;

/**
 * The recipients, the owner and the schools stay on the server.
 */
const viewOf = ({ id, name, date, status, scheduledReportId }: StoredPastReport) => ({
  id,
  name,
  status,
  scheduledReportId,
  date: toDateTime(date),
});

export const pastReportCalls = platformService(StatsReportManager, access, school => {
  /**
   * IDs can be guessed, so a report that the caller may not read causes the same error as a missing
   * one.
   */
  function require(caller: Person, id: number): StoredPastReport {
    const found = pastReports(school).all.find(one => one.id === id);
    if (found && mayReadPastReport(school, caller, found)) return found;
    throw new ConnectError('There is no such report', Code.NotFound);
  }

  return {
    // `filter` makes a new array, so sorting the newest first leaves `all` in the order of its
    // runs, on which `runDueReports` relies to find the previous one.
    listPastReports: (_, context) => ({
      pastReports: pastReports(school)
        .all.filter(report => mayReadPastReport(school, callerOf(context), report))
        .sort((a, b) => +b.date - +a.date)
        .map(viewOf),
    }),

    getPastReport: ({ id }, context) => ({ pastReport: viewOf(require(callerOf(context), id)) }),

    async downloadPastReport({ id, isLongJobReport }, context) {
      const { file, scheduledReportId } = require(callerOf(context), id);
      // A long export has the schedule ID 0, so it needs `isLongJobReport` to be true, and a
      // scheduled run with ID 12 needs false. A failed report has no file.
      if (!file || isLongJobReport === !!scheduledReportId) {
        throw new ConnectError('There is no such file', Code.NotFound);
      }
      const { name, table } = file();
      const { workbooks } = pastReports(school);
      const key = String(id);
      // Later downloads reuse the first workbook, even though `file()` runs again for the name.
      if (!workbooks.has(key)) workbooks.set(key, await toWorkbook('Report', table));
      const signedUrl = signedFileUrl(school, `reports/${school.hash}/${key}`);
      return { signedUrl, filename: `${name}.xlsx` };
    },
  };
});
