import { addMinutes } from 'date-fns/addMinutes';
import { eachDayOfInterval } from 'date-fns/eachDayOfInterval';
import { startOfMinute } from 'date-fns/startOfMinute';
import { subDays } from 'date-fns/subDays';
import { isTypeInUse } from '#domain/sorla/is-type-in-use.ts';
import { clock } from '../clock.ts';
import { outbox } from '../outbox.ts';
import type { School } from '../school.ts';
import { sorlaSettings } from '../sorla/sorla-settings.ts';
import { pastReports } from './past-reports.ts';
import { runSchedule } from './run-schedule.ts';
import { runTimes } from './run-times.ts';
import { scheduledReports } from './scheduled-reports.ts';

/**
 * Runs every report that has become due since the last check, each as of its own time. Those of
 * modules that are off wait until their module is on again.
 */
export function runDueReports(school: School, now: Date): void {
  const data = scheduledReports(school);
  const since = data.checkedUntil;
  if (now <= since) return;
  data.checkedUntil = now;
  const { featureToggle: modules } = sorlaSettings(school);
  // The wait of a report per period may end on the next day.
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
    const { id, name, recipients } = pastReports(school).add(runSchedule(school, schedule, time));
    const mails = recipients.map(to => ({
      to,
      subject: `${name} is ready`,
      text: `The report "${name}" of ${school.name} can be downloaded.`,
      link: `/?downloadPastReport=${id}`,
    }));
    outbox(school.region).unshift(...mails);
  }
}

/** Runs what is due now, and from now on at the start of each minute. */
export function keepRunning(school: School): void {
  const now = clock.now();
  runDueReports(school, now);
  clock.at(addMinutes(startOfMinute(now), 1), () => keepRunning(school));
}
