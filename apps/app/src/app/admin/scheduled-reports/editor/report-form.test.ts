import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { form } from '@angular/forms/signals';
import { expect, it } from 'vitest';
import type { ScheduledReportType } from '#domain/report/scheduled-report-type.ts';
import type { Weekday } from '#domain/schedule/weekday.ts';
import { ScheduledReportFrequency } from '#domain/scheduled-report/scheduled-report-frequency.ts';
import type { ReportFilter } from '../report-types.ts';
import { frequencyHint } from './frequency-hint.ts';
import {
  NEW_REPORT,
  type ReportForm,
  changeFrequency,
  changeType,
  fromReportForm,
  reportSchema,
} from './report-form.ts';

const { Daily, Periodic, Weekly } = ScheduledReportFrequency;
const people = { issuedTo: ['noor'], issuedBy: ['dele'] };

// prettier-ignore
it.each<[ScheduledReportType, ScheduledReportType, ReportFilter, object, object]>([
  // The filters before the change of type, those that stay, and those that are saved.
  ['hall_pass_history', 'hall_pass_staff', { ...people, createdBy: 'staff' }, { createdBy: 'staff' }, { createdBy: 'staff' }],
  ['checkin_history', 'checkin_tardy', { ...people, reason: [3], role: ['STAFF'] }, { reason: [3], role: ['STAFF'] }, { reason: [3] }],
  ['pbis_history', 'pbis_tardy', { types: [3] }, {}, {}],
  ['pbis_history', 'checkin_history', { userList: [3] }, {}, {}],
  ['pbis_history', 'hall_pass_types', { userList: [3] }, { createdBy: 'all' }, { createdBy: 'all' }],
  ['flex_students', 'flex_activities', { registrant: ['noor'], activities: [3] }, { registrant: ['noor'], activities: [3] }, { activities: [3] }],
])('from %s to %s keeps and saves the filters that fit', (from, to, filters, kept, saved) => {
  const changed = changeType({ ...NEW_REPORT, reportType: from, filters }, to);
  expect(changed.filters).toEqual(kept);
  expect(fromReportForm(changed).filters).toEqual(saved);
});

it('sends only tardy reports in each period', () => {
  const tardy = changeFrequency({ ...NEW_REPORT, reportType: 'checkin_tardy' }, Periodic);
  expect(tardy).toMatchObject({ periodWaitToSend: 10, bellSchedules: [] });
  expect(changeType({ ...tardy, bellSchedules: [1] }, 'pbis_tardy').frequency).toBe(Periodic);
  expect(changeType({ ...tardy, bellSchedules: [1] }, 'checkin_history')).toMatchObject({
    frequency: Weekly,
    periodWaitToSend: null,
    bellSchedules: [],
  });
});

const complete: ReportForm = {
  ...NEW_REPORT,
  name: 'Late',
  filters: { types: [3] },
  email: ['office@school.example'],
};
const sftp = { deliveryType: ['sftp'], sftpHost: 'files.example', sftpUserName: 'sis' } as const;

it.each<[Partial<ReportForm>, string[], boolean?]>([
  [{}, []],
  [{ name: ' ' }, ['required']],
  [{ filters: { reason: [3] } }, ['noFilter']],
  [{ email: ['nobody'] }, ['invalidEmails']],
  [{ deliveryType: [] }, ['required']],
  [sftp, ['required']],
  [sftp, [], true],
  [{ reportType: 'pbis_tardy' }, ['required']],
  [{ frequency: Periodic, bellSchedules: [1], periodWaitToSend: 0, time: '' }, []],
  [{ frequency: Periodic, bellSchedules: [1], periodWaitToSend: -1 }, ['min']],
  [{ frequency: Periodic }, ['required', 'required']],
])('a form with %j has the errors %j', (changes, errors, hasPassword = false) => {
  const value = signal({ ...complete, ...changes });
  const fields = TestBed.runInInjectionContext(() =>
    form(
      value,
      reportSchema(() => hasPassword),
    ),
  );
  expect(
    fields()
      .errorSummary()
      .map(({ kind }) => kind),
  ).toEqual(errors);
});

it.each<[number, Weekday | undefined, string, string]>([
  [Daily, undefined, '07:30', 'from 12:00 am till 7:30 am'],
  [Daily, 'Friday', '00:05', 'from 12:00 am till 12:05 am'],
  [Weekly, 'Friday', '17:00', 'from Saturday at 12:00 am till next Friday at 5:00 pm'],
  [Weekly, 'Saturday', '14:30', 'from Sunday at 12:00 am till next Saturday at 2:30 pm'],
])('explains frequency %i, %s at %s', (frequency, day, time, text) => {
  expect(frequencyHint(frequency, day, time)).toBe(`The reports will include data ${text}`);
  expect(frequencyHint(frequency, day, '')).toBe('');
});
