import { create } from '@bufbuild/protobuf';
import { toDateTime } from '#domain/date/proto-date-converters.ts';
import { PastReportStatus } from '#domain/report/past-report-status.ts';
import { ReportType } from '#domain/report/report-type.ts';
import { DeliveryType } from '#domain/scheduled-report/scheduled-report-options.ts';
import { GetReportRequestSchema } from '#generated/stats_report';
import { reportFile } from '../reports/run-report.ts';
import { atTime } from '../schedules/timetable.ts';
import type { School } from '../school.ts';
import { pastSchoolDays } from '../seed/past-school-days.ts';
import type { StoredPastReport } from './past-reports.ts';
import type { ReportScope } from './report-scope.ts';
import { fileOf } from './run-schedule.ts';
import { runTimes } from './run-times.ts';
import { seedSchedules } from './seed-schedules.ts';

const COUNT = 40;

/** The failures of some runs, by the ID of the schedule and the number of later runs. */
const FAILURES: Partial<Record<number, Partial<Record<number, PastReportStatus>>>> = {
  1: { 2: PastReportStatus.EmailError, 6: PastReportStatus.Error },
  4: { 1: PastReportStatus.SftpError, 8: PastReportStatus.ReportGenerationError },
};

/** The latest runs of the seeded schedules and one long export, the oldest first. */
export function seedPastReports(school: School): Omit<StoredPastReport, 'id'>[] {
  // Uses the seeded schedules, because the school may have changed its own by now.
  const schedules = seedSchedules(school);
  const [first] = schedules;
  if (!first) return [];
  const runs = schedules
    // Leaves out reports for each period, because there are too many of them.
    .filter(({ report }) => report.active && report.time)
    .flatMap(schedule =>
      pastSchoolDays(school)
        .flatMap(({ date: day }) => runTimes(school, schedule.report, day))
        .reverse()
        .map((date, age) => ({ schedule, date, failure: FAILURES[schedule.report.id]?.[age] })),
    )
    .sort((a, b) => +a.date - +b.date);
  const seeded = runs.slice(1 - COUNT).map(({ schedule, date, failure }) => {
    const { id, name, email, deliveryType } = schedule.report;
    const status = failure ?? PastReportStatus.Success;
    const isLost =
      status === PastReportStatus.Error || status === PastReportStatus.ReportGenerationError;
    return {
      name,
      date,
      status,
      scheduledReportId: id,
      ownerHash: schedule.ownerHash,
      schools: schedule.schools,
      recipients: deliveryType.includes(DeliveryType.EMAIL) && !isLost ? email : [],
      // Created on request, because most files are never opened.
      ...(!isLost && { file: () => fileOf(school, schedule, date) }),
    };
  });
  return [...seeded, longExport(school, first)].sort((a, b) => +a.date - +b.date);
}

/** An export of all hall passes of two months, which an owner could have requested this week. */
function longExport(
  school: School,
  { ownerHash, schools }: ReportScope,
): Omit<StoredPastReport, 'id'> {
  const days = pastSchoolDays(school);
  const [start, end] = [days[0]!.date, atTime(days.at(-2)!.date, '13:20')];
  const hallPassFilters = { startDate: toDateTime(start), endDate: toDateTime(end) };
  const request = create(GetReportRequestSchema, {
    reportType: ReportType.HALL_PASS_HISTORY,
    hallPassFilters,
  });
  const owner = school.people.get(ownerHash)!;
  return {
    name: `${request.reportType}_2_months`,
    date: end,
    status: PastReportStatus.Success,
    scheduledReportId: 0,
    exportedType: request.reportType,
    ownerHash,
    schools,
    recipients: [],
    file: () => reportFile(school, owner, request, { start, end, schools }),
  };
}
