/*
 * Checks the conversions between a stored period, its form values and relative deadlines. The
 * dates are fixed days in May 2026, and the copy test passes in its own current time, so the
 * results don't depend on when the tests run.
 */
import { create } from '@bufbuild/protobuf';
import { expect, test } from 'vitest';
import { fromDateTime, toDateTime } from '#domain/date/proto-date-converters.ts';
import { FlexTimePeriodSchema } from '#generated/flex_time';
import { fromPeriodForm, toClonedPeriodForm, toPeriodForm } from './period-form.ts';
import { fromRelativeTime, toRelativeTime } from './relative-time.ts';

/**
 * Months count from zero, so 4 is May. The dates are in local time, like those the form builds.
 */
const at = (day: number, hours = 0, minutes = 0) => new Date(2026, 4, day, hours, minutes);

// The last row is 49 hours, which is not a whole number of days and must therefore stay in hours.
test.each([
  [at(11, 10), 0, 'minutes', 'before'],
  [at(10, 10), 1, 'days', 'before'],
  [at(11, 8), 2, 'hours', 'before'],
  [at(11, 10, 15), 15, 'minutes', 'after'],
  [at(9, 9), 49, 'hours', 'before'],
] as const)('%s is told as %i %s %s 10:00 on May 11', (moment, value, unit, direction) => {
  const relative = { timeValue: value, timeUnit: unit, timeDirection: direction };
  expect(toRelativeTime(moment, at(11, 10))).toEqual(relative);
  expect(fromRelativeTime(relative, at(11, 10))).toEqual(moment);
});

const period = create(FlexTimePeriodSchema, {
  id: 7,
  title: 'Monday Flex',
  date: toDateTime(at(11)),
  startTime: '10:50:00',
  endTime: '11:30:00',
  enableStudentManagement: true,
  teacherRegistrationDeadline: toDateTime(at(10, 10, 50)),
  totalSpaces: 300,
  activityInstances: [{ id: 8, activityId: 9, registered: 12 }],
});

// Guards against losing what the form doesn't show, such as totalSpaces and activityInstances.
test('a period stays the same when it is converted to the form and back', () => {
  const saved = create(FlexTimePeriodSchema, fromPeriodForm(toPeriodForm(period), period));
  expect(saved).toEqual(period);
});

// One week after May 11 is May 18, which is already past on May 20, so the copy lands on May 25.
// The deadline stays one day ahead of the start, on May 24 at 10:50.
test('a copy stands on the same weekday of a coming week, and its deadline moves along', () => {
  const form = toClonedPeriodForm(period, at(20, 12));
  const copy = fromPeriodForm(form, period);
  // The ID is still that of the source, because fromPeriodForm keeps the stored fields.
  expect(copy.id).toBe(7);
  expect(fromDateTime(copy.date)).toEqual(at(25));
  expect(fromDateTime(copy.teacherRegistrationDeadline!)).toEqual(at(24, 10, 50));
  expect(copy.studentRegistrationDeadline).toBeUndefined();
});
