import { addMinutes } from 'date-fns/addMinutes';
import { WEEKDAYS } from '#domain/schedule/weekday.ts';
import { ScheduledReportFrequency } from '#domain/scheduled-report/scheduled-report-frequency.ts';
import type { ScheduledReport } from '#generated/scheduled_report';
import { atTime, bellScheduleOn, periodsOn } from '../schedules/timetable.ts';
import type { School } from '../school.ts';

/** Whether the day has one of the bell schedules that a report per period follows. */
export function followsScheduleOn(school: School, report: ScheduledReport, day: Date): boolean {
  const schedule = bellScheduleOn(school, day);
  return !!schedule && report.bellSchedules.includes(schedule.id);
}

/** Returns the times at which a report runs on this day. */
export function runTimes(school: School, report: ScheduledReport, day: Date): Date[] {
  const { frequency, time, day: weekday, periodWaitToSend } = report;
  if (frequency === ScheduledReportFrequency.Periodic) {
    if (!followsScheduleOn(school, report, day)) return [];
    return periodsOn(school, day).map(({ startTime }) =>
      addMinutes(atTime(day, startTime), periodWaitToSend),
    );
  }
  const isOtherDay =
    frequency === ScheduledReportFrequency.Weekly && WEEKDAYS[day.getDay()] !== weekday;
  return isOtherDay ? [] : [atTime(day, time)];
}
