import { followAddresses } from '../people/follow-addresses.ts';
import { bellScheduleDeleted } from '../schedules/timetable.ts';
import { pastReports } from './past-reports.ts';
import { scheduledReports } from './scheduled-reports.ts';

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
  const { schedules } = scheduledReports(school);
  for (const schedule of schedules.values()) {
    const { report } = schedule;
    schedules.set(report.id, { ...schedule, report: { ...report, email: follow(report.email) } });
  }
  for (const past of pastReports(school).all) past.recipients = follow(past.recipients);
});
