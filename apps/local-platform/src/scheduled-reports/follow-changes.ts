import { followAddresses } from '../people/follow-addresses.ts';
import { personMoved } from '../people/people-events.ts';
import { servesAllSchools } from '../people/visible-people.ts';
import { bellScheduleDeleted } from '../schedules/timetable.ts';
import { pastReports } from './past-reports.ts';
import type { School } from '../school.ts';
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

/** Whoever leaves a school of the district gets no more reports about its students. */
personMoved.on((school, { before, after }) => {
  if (servesAllSchools(after)) return;
  const left = (before.parentGroup ?? []).filter(one => !after.parentGroup?.includes(one));
  for (const schedule of scheduledReports(school).schedules.values()) {
    const { report, schools } = schedule;
    // A report without schools covers all of them.
    if (!left.some(one => schools?.includes(one) ?? true)) continue;
    const others = report.email.filter(one => one.toLowerCase() !== after.email);
    setRecipients(school, schedule, others);
  }
});

function setRecipients(school: School, schedule: StoredSchedule, email: string[]): void {
  const report = { ...schedule.report, email };
  scheduledReports(school).schedules.set(report.id, { ...schedule, report });
}
