/*
 * Translates between a stored period and the flat values of its form, and holds the form's
 * validation rules. toPeriodForm and toClonedPeriodForm fill the form, periodFormSchema checks it,
 * and fromPeriodForm builds the period to save. Deadlines are stored as moments but edited
 * relative to the start, so moving the start moves them too. fromPeriodForm needs a date and a
 * start time, which the schema requires.
 */
import { hidden, max, maxLength, min, required, schema, validate } from '@angular/forms/signals';
import { addWeeks, format, startOfDay, startOfMinute, startOfToday } from 'date-fns';
import { fromDateTime, toDateTime } from '#domain/date/proto-date-converters.ts';
import { periodStart } from '#domain/flex-time/flex-period.ts';
import type { FlexTimePeriod } from '#generated/flex_time';
import { requiredText } from '#ui/form/required-text.ts';
import { endAfterStart } from '#ui/time-range/end-after-start.ts';
import {
  DEFAULT_RELATIVE_TIME,
  type RelativeTime,
  fromRelativeTime,
  toRelativeTime,
} from './relative-time.ts';

/**
 * Derived from the function, so a field added there becomes part of the form's type as well.
 */
export type PeriodFormValue = ReturnType<typeof toPeriodForm>;

/** Returns the form values of a period, or those of a new one. */
export function toPeriodForm(period?: FlexTimePeriod) {
  // The default is copied so that the two deadlines never share one object.
  const relative = (deadline: FlexTimePeriod['date']) =>
    deadline && period
      ? toRelativeTime(fromDateTime(deadline), periodStart(period))
      : { ...DEFAULT_RELATIVE_TIME };
  // Stored times carry seconds, and the form works without them: '10:50:00' becomes '10:50'. The
  // clone toggles start switched off, even for a copy.
  return {
    title: period?.title ?? '',
    date: (period ? startOfDay(periodStart(period)) : startOfToday()) as Date | null,
    startTime: period?.startTime.slice(0, 5) ?? '',
    endTime: period?.endTime.slice(0, 5) ?? '',
    enableActivityManagement: period?.enableActivityManagement ?? true,
    enableStudentManagement: period?.enableStudentManagement ?? true,
    enableTeacherRegistrationDeadline: !!period?.teacherRegistrationDeadline,
    teacherRegistrationDeadline: relative(period?.teacherRegistrationDeadline),
    enableStudentSelfManagement: period?.enableStudentSelfManagement ?? true,
    enableStudentRegistrationDeadline: !!period?.studentRegistrationDeadline,
    studentRegistrationDeadline: relative(period?.studentRegistrationDeadline),
    cloneRegistered: false,
    cloneAssigned: false,
  };
}

/**
 * Returns the values for a copy. It takes place on the same weekday of the next possible week, with
 * the same time between the deadlines and the start.
 */
export function toClonedPeriodForm(period: FlexTimePeriod, now = new Date()): PeriodFormValue {
  // Adds calendar weeks, so the time of day stays the same when the clocks change in between.
  let start = addWeeks(periodStart(period), 1);
  // A start that equals the current time also moves on. With a period from May 11 and a current
  // date of May 20, May 18 is skipped and May 25 is taken.
  while (start <= now) start = addWeeks(start, 1);
  // The deadlines are relative to the start, so they need no change when the date does.
  return { ...toPeriodForm(period), date: startOfDay(start) };
}

/**
 * A date and time without a zone is read as local time. The result is undefined while either part
 * is empty, which the validator below relies on.
 */
const startOf = ({ date, startTime }: Pick<PeriodFormValue, 'date' | 'startTime'>) =>
  date && startTime ? new Date(`${format(date, 'yyyy-MM-dd')}T${startTime}`) : undefined;

/**
 * `startBefore` returns the stored start of the period. It may stay unchanged after the period has
 * begun.
 */
export const periodFormSchema = (startBefore: () => Date | undefined) =>
  schema<PeriodFormValue>(path => {
    // The rules down to endAfterStart apply to each period, whatever its toggles say.
    requiredText(path.title);
    maxLength(path.title, 65);
    required(path.date);
    required(path.startTime);
    required(path.endTime);
    endAfterStart(path);
    // Rejects a start in the past, but only if it differs from the stored one, so that a period
    // that has begun can still be edited. A new period has no stored start and counts as moved.
    // The comparison uses the beginning of the current minute: at 10:50:30 a start of 10:50 is
    // still accepted, and 10:49 is not.
    validate(path.startTime, ({ valueOf }) => {
      const start = startOf(valueOf(path));
      const isMoved = start?.getTime() !== startBefore()?.getTime();
      return start && isMoved && start < startOfMinute(new Date())
        ? { kind: 'invalidDateTimeInPast' }
        : undefined;
    });
    const { teacherRegistrationDeadline, studentRegistrationDeadline } = path;
    // A hidden field doesn't count towards the validity of the form, so an empty amount in a
    // deadline that is switched off can't block saving.
    hidden(teacherRegistrationDeadline, {
      when: ({ valueOf }) => !hasTeacherDeadline(valueOf(path)),
    });
    hidden(studentRegistrationDeadline, {
      when: ({ valueOf }) => !hasStudentDeadline(valueOf(path)),
    });
    // Zero is allowed and puts the deadline at the start itself. An empty amount is refused,
    // although fromRelativeTime would read it as zero.
    for (const { timeValue } of [teacherRegistrationDeadline, studentRegistrationDeadline]) {
      required(timeValue);
      min(timeValue, 0);
      max(timeValue, 999);
    }
  });

const hasTeacherDeadline = (value: PeriodFormValue): boolean =>
  value.enableStudentManagement && value.enableTeacherRegistrationDeadline;

const hasStudentDeadline = (value: PeriodFormValue): boolean =>
  value.enableStudentSelfManagement && value.enableStudentRegistrationDeadline;

/**
 * Merges the form's values into the stored period or the source of a copy, because saving replaces
 * the whole period, including its activities.
 */
export function fromPeriodForm(value: PeriodFormValue, stored: Partial<FlexTimePeriod> = {}) {
  // Takes out the metadata of the protobuf message, so that plain fields remain. The ID and the
  // activities are among those kept.
  const { $typeName, $unknown, ...kept } = stored;
  // Relies on the required date and start time; without them the conversion below would fail.
  const start = startOf(value)!;
  // A deadline that is off becomes undefined, and as it is written after the kept fields, it
  // clears a stored one.
  const deadline = (isOn: boolean, time: RelativeTime) =>
    isOn ? toDateTime(fromRelativeTime(time, start)) : undefined;
  // The form's values come after the kept ones and so win over them. Times are cut to hours and
  // minutes before the seconds are added, so '10:50' and '10:50:00' both give '10:50:00'.
  return {
    ...kept,
    title: value.title.trim(),
    date: toDateTime(startOfDay(start)),
    startTime: `${value.startTime.slice(0, 5)}:00`,
    endTime: `${value.endTime.slice(0, 5)}:00`,
    enableActivityManagement: value.enableActivityManagement,
    enableStudentManagement: value.enableStudentManagement,
    enableStudentSelfManagement: value.enableStudentSelfManagement,
    teacherRegistrationDeadline: deadline(
      value.enableTeacherRegistrationDeadline,
      value.teacherRegistrationDeadline,
    ),
    studentRegistrationDeadline: deadline(
      value.enableStudentRegistrationDeadline,
      value.studentRegistrationDeadline,
    ),
  };
}
