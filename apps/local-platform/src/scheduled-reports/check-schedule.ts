/*
 * Tests a scheduled report against the rules for its type, frequency and delivery, and throws an
 * `InvalidArgument` error for the first one that is broken. Nothing is stored or changed here. The
 * check for bell schedules is exported as well, since its answer depends on the school's stored
 * schedules and can change after the report was accepted.
 */
import { Code, ConnectError } from '@connectrpc/connect';
import { isEmail } from '#domain/email/is-email.ts';
import { ScheduledReportType } from '#domain/report/scheduled-report-type.ts';
import { isWeekdayName } from '#domain/schedule/schedule-of-day.ts';
import {
  DeliveryType,
  SisTemplate,
  isTardyReport,
} from '#domain/scheduled-report/scheduled-report-options.ts';
import { ScheduledReportFrequency } from '#domain/scheduled-report/scheduled-report-frequency.ts';
import { filtersFieldOf } from '#domain/scheduled-report/scheduled-report-mappers.ts';
import { isEnumValue } from '#domain/type/enum-value.ts';
import type { ScheduledReport } from '#generated/scheduled_report';
import { storedSchedules } from '../schedules/timetable.ts';
import type { School } from '../school.ts';

/**
 * Both parts need two digits on a 24-hour clock: "09:30" and "23:59" pass, "9:30" and "24:00"
 * don't.
 */
const TIME = /^([01]\d|2[0-3]):[0-5]\d$/;

/** False for a report per period whose bell schedules are missing or deleted. */
export function hasRuns(school: School, { frequency, bellSchedules }: ScheduledReport): boolean {
  // One bell schedule that still exists is enough, so IDs of deleted ones may remain in the list.
  // An empty list fails for a periodic report.
  return (
    frequency !== ScheduledReportFrequency.Periodic ||
    storedSchedules(school).some(({ id }) => bellSchedules.includes(id))
  );
}

/** Throws if the schedule could not run. `sftpPassword` is the one that will be stored. */
export function checkSchedule(school: School, report: ScheduledReport, sftpPassword: string): void {
  const { reportType, frequency, deliveryType, email, sisTemplate } = report;
  const isTardy = isTardyReport(reportType);
  const { Periodic, Weekly } = ScheduledReportFrequency;
  const sendsTo = (method: DeliveryType) => deliveryType.includes(method);

  // Every condition is evaluated before the first broken one is looked up, so none may rely on an
  // earlier one having passed. The order only picks the message: a weekly report with the time
  // "8:00" and no day gets 'The time is missing'.
  const rules: readonly (readonly [isMet: boolean, otherwise: string])[] = [
    [!!report.name.trim(), 'A scheduled report needs a name'],
    [isEnumValue(ScheduledReportType, reportType), 'This report cannot be scheduled'],
    [isEnumValue(ScheduledReportFrequency, frequency), 'Unknown frequency'],
    [frequency === Periodic || TIME.test(report.time), 'The time is missing'],
    [frequency !== Weekly || isWeekdayName(report.day), 'The day is missing'],
    [frequency !== Periodic || isTardy, 'This report cannot be sent in each period'],
    [frequency !== Periodic || report.periodWaitToSend >= 0, 'The wait is negative'],
    [hasRuns(school, report), 'The bell schedule is missing'],
    [!isTardy || isEnumValue(SisTemplate, sisTemplate), 'The SIS is missing'],
    [
      deliveryType.length > 0 && deliveryType.every(method => isEnumValue(DeliveryType, method)),
      'The delivery method is missing',
    ],
    [
      !sendsTo(DeliveryType.EMAIL) || (email.length > 0 && email.every(isEmail)),
      'An e-mail address is missing or invalid',
    ],
    [
      !sendsTo(DeliveryType.SFTP) || !!(report.sftpHost && report.sftpUserName && sftpPassword),
      'The SFTP account is incomplete',
    ],
  ];
  const broken = rules.find(([isMet]) => !isMet);
  if (broken) throw new ConnectError(broken[1], Code.InvalidArgument);
  // Checked last, so the report type is known to be valid when its filters field is looked up.
  if (report.filters.case !== filtersFieldOf(reportType)) {
    throw new ConnectError('The filters belong to another report', Code.InvalidArgument);
  }
}
