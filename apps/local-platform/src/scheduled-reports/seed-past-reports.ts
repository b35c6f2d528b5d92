import { PastReportStatus, ReportType } from '#domain/report';
import { DeliveryType } from '#domain/scheduled-report';
import { GetReportRequestSchema } from '#generated/stats_report';
import { create } from '@bufbuild/protobuf';
import { toDateTime } from '#domain/date';
import { reportFile } from '../reports/run-report.ts';
import { atTime } from '../schedules/timetable.ts';
import type { School } from '../school.ts';
import { pastSchoolDays } from '../seed/past-school-days.ts';
import type { StoredPastReport } from './past-reports.ts';
import { fileOf } from './run-schedule.ts';
import { seedSchedules } from './seed-schedules.ts';

const COUNT = 40;

/** Now and then a run went wrong, in each of the ways. */
const FAILURES: Partial<Record<number, PastReportStatus>> = {
  5: PastReportStatus.ReportGenerationError,
  12: PastReportStatus.EmailError,
  19: PastReportStatus.SftpError,
  26: PastReportStatus.Error,
};

/** The latest runs of the seeded schedules and one long export, oldest first. */
export function seedPastReports(school: School): Omit<StoredPastReport, 'id'>[] {
  // Not those of the school, which may have new ones by now.
  const schedules = seedSchedules(school);
  const [first] = schedules;
  if (!first) return [];
  const daily = schedules.filter(({ report }) => report.time && !report.day);
  const days = pastSchoolDays(school).slice(-Math.ceil(COUNT / daily.length));

  const runs = days.flatMap(({ date: day }) =>
    daily.map(schedule => ({ schedule, date: atTime(day, schedule.report.time) })),
  );
  const seeded = runs.slice(1 - COUNT).map(({ schedule, date }, index) => {
    const { id, name, email, deliveryType } = schedule.report;
    const status = FAILURES[index] ?? PastReportStatus.Success;
    const isLost =
      status === PastReportStatus.Error || status === PastReportStatus.ReportGenerationError;
    return {
      ...{ name, date, status, scheduledReportId: id, ownerHash: schedule.creatorHash },
      recipients: deliveryType.includes(DeliveryType.EMAIL) && !isLost ? email : [],
      // Worked out when somebody asks for it: most files never are.
      ...(!isLost && { file: () => fileOf(school, schedule, date) }),
    };
  });
  return [...seeded, longExport(school, first.creatorHash)].sort((a, b) => +a.date - +b.date);
}

/** All hall passes of two months, as an owner might have exported them this week. */
function longExport(school: School, ownerHash: string): Omit<StoredPastReport, 'id'> {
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
    ...{ date: end, status: PastReportStatus.Success, scheduledReportId: 0, ownerHash },
    recipients: [],
    file: () => reportFile(school, owner, request, { start, end }),
  };
}
