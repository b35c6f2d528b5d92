import { create } from '@bufbuild/protobuf';
import { expect, it } from 'vitest';
import { ScheduledReportSchema } from '#generated/scheduled_report';
import type { ReportType } from '../report/report-type.ts';
import { ScheduledReportFrequency, reportWindow } from './scheduled-report-frequency.ts';
import {
  type ScheduledReportRecord,
  fromScheduledReportProto,
  fromScheduledReportSummaryProto,
  toScheduledReportProto,
  toScheduledReportProtoWithFilterMessage,
} from './scheduled-report-mappers.ts';

const report: ScheduledReportRecord = {
  id: 12,
  name: 'Tardies',
  reportType: 'checkin_tardy',
  frequency: ScheduledReportFrequency.Periodic,
  time: '',
  deliveryType: ['email', 'sftp'],
  email: ['office@school.example'],
  sftpHost: 'files.example',
  sftpUserName: 'sis',
  day: undefined,
  filters: { reason: [3] },
  active: true,
  createdBy: 'Helen Marchetti',
  createdById: 4,
  createdAt: new Date(2026, 4, 12, 9, 30),
  periodWaitToSend: 10,
  bellSchedules: [3, 7],
  sisTemplate: 'AERIES',
  behaviorCode: '',
};

it('reads back what it stores, except for the password', () => {
  const message = create(
    ScheduledReportSchema,
    toScheduledReportProto({ ...report, sftpPassword: 'secret' }),
  );
  expect(message.sftpPassword).toBe('secret');
  const { report: read, filterMessage } = fromScheduledReportProto(message);
  expect(read).toEqual({
    ...report,
    filters: expect.objectContaining({ reason: [3], role: [] }) as object,
  });
  expect(filterMessage).toBe(message.filters);
  expect(fromScheduledReportProto(message, false).report.filters).toEqual({});
  expect(toScheduledReportProtoWithFilterMessage({ ...report, filters: filterMessage })).toEqual(
    toScheduledReportProtoWithFilterMessage({ ...read, filters: filterMessage }),
  );
});

it('drops the wait of a report that is not sent per period', () => {
  const weekly = create(ScheduledReportSchema, {
    ...toScheduledReportProto({ ...report, frequency: ScheduledReportFrequency.Weekly }),
    day: 'Friday',
  });
  expect(fromScheduledReportProto(weekly).report).toMatchObject({
    day: 'Friday',
    periodWaitToSend: undefined,
  });
});

it('refuses what it could not read again', () => {
  const ofType = (reportType: ReportType) => ({ ...report, reportType });
  const INVALID = 'Invalid report type';
  expect(() => toScheduledReportProto(ofType('event_people'))).toThrow(INVALID);
  expect(() => toScheduledReportProto(ofType('pbis_automation_counter'))).toThrow(INVALID);
  const filters = { case: undefined };
  expect(() => toScheduledReportProtoWithFilterMessage({ ...report, filters })).toThrow(
    'Invalid filter case',
  );
  const stored = create(ScheduledReportSchema, { reportType: 'event_people' });
  expect(() => fromScheduledReportSummaryProto(stored)).toThrow(INVALID);
  stored.reportType = 'hall_pass_history';
  expect(() => fromScheduledReportProto(stored)).toThrow('Invalid filter case');
});

it.each([
  [ScheduledReportFrequency.Daily, new Date(2026, 4, 15)],
  [ScheduledReportFrequency.Weekly, new Date(2026, 4, 9)],
  [ScheduledReportFrequency.Periodic, new Date(2026, 4, 14, 14, 10)],
])('a run with frequency %i on Friday at 5 pm begins with %s', (frequency, start) => {
  const [previous, end] = [new Date(2026, 4, 14, 14, 10), new Date(2026, 4, 15, 17)];
  expect(reportWindow(frequency, end, previous)).toEqual({ start, end });
});
