import { followAddresses } from '../people/follow-addresses.ts';
import { personMoved } from '../people/people-events.ts';
import { servesAllSchools } from '../people/visible-people.ts';
import { bellScheduleDeleted } from '../schedules/timetable.ts';
import { pastReports } from './past-reports.ts';
import type { School } from '../school.ts';
import type { ReportScope } from './report-scope.ts';
import { type StoredSchedule, scheduledReports } from './scheduled-reports.ts';

/** Reports per period that follow no other bell schedule would never run, so they are switched off. */
bellScheduleDeleted.on((school, deleted) => {
  const { schedules } = scheduledReports(school);
  for (const schedule of schedules.values()) {
    const { report } = schedule;
    if (!report.bellSchedules.includes(deleted.id)) continue;
    const bellSchedules = report.bellSchedules.filter(id => id !== deleted.id);
    const active = report.active && bellSchedules.length > 0;
    schedules.set(report.id, { ...schedule, report: { ...report, bellSchedules, active } });
  }
});

// Reports are sent to addresses, which also decide who may read the files.
followAddresses((school, follow) => {
  for (const schedule of scheduledReports(school).schedules.values())
    setRecipients(school, schedule, follow(schedule.report.email));
  for (const past of pastReports(school).all) past.recipients = follow(past.recipients);
});

/**
 * Whoever leaves a school of the district gets no more reports about its students, and can't read
 * the earlier ones any more.
 */
personMoved.on((school, { before, after }) => {
  if (servesAllSchools(after)) return;
  const left = (before.parentGroup ?? []).filter(one => !after.parentGroup?.includes(one));
  // A report without schools covers all of them.
  const isAboutLeft = ({ schools }: ReportScope) =>
    left.some(one => schools?.includes(one) ?? true);
  const others = (recipients: readonly string[]) =>
    recipients.filter(one => one.toLowerCase() !== after.email);
  for (const schedule of scheduledReports(school).schedules.values())
    if (isAboutLeft(schedule)) setRecipients(school, schedule, others(schedule.report.email));
  for (const past of pastReports(school).all)
    if (isAboutLeft(past)) past.recipients = others(past.recipients);
});

function setRecipients(school: School, schedule: StoredSchedule, email: string[]): void {
  const report = { ...schedule.report, email };
  scheduledReports(school).schedules.set(report.id, { ...schedule, report });
}
