import { eachDayOfInterval } from 'date-fns/eachDayOfInterval';
import { subDays } from 'date-fns/subDays';
import { isTypeInUse } from '#domain/sorla/is-type-in-use.ts';
import { clock } from '../clock.ts';
import { outbox } from '../outbox.ts';
import { runLater } from '../run-later.ts';
import type { School } from '../school.ts';
import { sorlaRecord } from '../sorla/sorla-record.ts';
import { sorlaSettings } from '../sorla/sorla-settings.ts';
import { pastReports } from './past-reports.ts';
import { runSchedule } from './run-schedule.ts';
import { runTimes } from './run-times.ts';
import { scheduledReports } from './scheduled-reports.ts';

const MINUTE = 60_000;

/**
 * Runs every report that became due since the last check, each with its own time. Reports of a
 * module that is off don't run until it is on again.
 */
export function runDueReports(school: School, now: Date): void {
  const data = scheduledReports(school);
  const since = data.checkedUntil;
  if (now <= since) return;
  data.checkedUntil = now;
  const { featureToggle: modules } = sorlaSettings(school);
  // A report for a period may have to wait until the next day.
  const days = eachDayOfInterval({ start: subDays(since, 1), end: now });
  const due = [...data.schedules.values()]
    .filter(({ report }) => report.active && isTypeInUse(report.reportType, key => modules[key]))
    .flatMap(schedule =>
      days
        .flatMap(day => runTimes(school, schedule.report, day))
        .filter(time => time > since && time <= now)
        .map(time => ({ schedule, time })),
    )
    .sort((a, b) => +a.time - +b.time);

  for (const { schedule, time } of due) {
    const history = pastReports(school);
    // A run that has failed had no file, so the next one covers its time as well.
    const previous = history.all.findLast(
      ({ scheduledReportId, file }) => scheduledReportId === schedule.report.id && file,
    );
    const run = runSchedule(school, schedule, time, previous?.date);
    const { id, name, recipients } = history.add(run);
    const mails = recipients.map(to => ({
      to,
      subject: `${name} is ready`,
      text: `The report "${name}" of ${sorlaRecord(school).name} can be downloaded.`,
      link: `/?downloadPastReport=${id}`,
    }));
    outbox(school.region).unshift(...mails);
  }
}

/** Runs the reports that are due now, and then checks again at the start of each minute. */
export function keepRunning(school: School): void {
  const now = clock.now();
  runDueReports(school, now);
  // Not `startOfMinute`, which goes back by an hour while the clocks repeat one.
  const nextMinute = new Date((Math.floor(now.getTime() / MINUTE) + 1) * MINUTE);
  runLater(school, nextMinute, () => keepRunning(school));
}
