import { addMinutes } from 'date-fns/addMinutes';
import { WEEKDAYS } from '#domain/schedule/weekday.ts';
import { ScheduledReportFrequency } from '#domain/scheduled-report/scheduled-report-frequency.ts';
import type { ScheduledReport } from '#generated/scheduled_report';
import { atTime, bellScheduleOn } from '../schedules/timetable.ts';
import type { School } from '../school.ts';

/** Returns the times at which a report runs on this day. */
export function runTimes(school: School, report: ScheduledReport, day: Date): Date[] {
  const { frequency, time, day: weekday, periodWaitToSend, bellSchedules } = report;
  if (frequency === ScheduledReportFrequency.Periodic) {
    const schedule = bellScheduleOn(school, day);
    if (!schedule || !bellSchedules.includes(schedule.id)) return [];
    return schedule.periods.map(({ startTime }) =>
      addMinutes(atTime(day, startTime), periodWaitToSend),
    );
  }
  const isOtherDay =
    frequency === ScheduledReportFrequency.Weekly && WEEKDAYS[day.getDay()] !== weekday;
  return isOtherDay ? [] : [atTime(day, time)];
}
