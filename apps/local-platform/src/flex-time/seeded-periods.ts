/*
 * Builds the flex time periods around the moment at which the school was seeded. Three periods are
 * placed relative to the current minute of that day, then one is added for each weekday in the two
 * weeks before and after. A shared helper numbers the periods in the order in which they are
 * added, and a rule function turns the start of each into its locks and deadlines.
 */
import { type MessageInitShape, create } from '@bufbuild/protobuf';
import { addDays } from 'date-fns/addDays';
import { addMinutes } from 'date-fns/addMinutes';
import { format } from 'date-fns/format';
import { isWeekend } from 'date-fns/isWeekend';
import { set } from 'date-fns/set';
import { startOfDay } from 'date-fns/startOfDay';
import { subDays } from 'date-fns/subDays';
import { toDate, toDateTime } from '#domain/date/proto-date-converters.ts';
import { type FlexTimePeriod, FlexTimePeriodSchema } from '#generated/flex_time';
import type { School } from '../school.ts';

const FIRST_ID = 501;
const DAYS = 14;
/**
 * 23:59 as minutes since midnight. A period has one date and two times of day, so it must not run
 * into the next day.
 */
const LAST_MINUTE = 24 * 60 - 1;

type Rules = Exclude<MessageInitShape<typeof FlexTimePeriodSchema>, FlexTimePeriod>;
/**
 * Rules are functions because deadlines depend on the start of the period.
 */
type RulesFrom = (start: Date) => Rules;

const OPEN = {
  enableActivityManagement: true,
  enableStudentManagement: true,
  enableStudentSelfManagement: true,
};

/** Together, the periods have every lock and every deadline. The first one has none. */
const VARIANTS: readonly RulesFrom[] = [
  () => OPEN,
  start => ({ ...OPEN, studentRegistrationDeadline: toDateTime(subDays(start, 1)) }),
  () => ({ ...OPEN, enableActivityManagement: false }),
  () => ({ ...OPEN, enableStudentSelfManagement: false }),
  start => ({ ...OPEN, teacherRegistrationDeadline: toDateTime(subDays(start, 7)) }),
  () => ({ ...OPEN, enableStudentManagement: false }),
  start => ({ ...OPEN, studentRegistrationDeadline: toDateTime(subDays(start, 14)) }),
];

/** The index of the period whose deadline for students has always passed. */
export const CLOSED_VARIANT = VARIANTS.length - 1;

/**
 * Creates periods for two weeks before and after the seed. On its own day, there is always one that
 * has ended, one that is running and one that is to come.
 */
export function seededPeriods(school: School): FlexTimePeriod[] {
  const now = school.seededAt;
  const today = startOfDay(now);
  const periods: FlexTimePeriod[] = [];
  // The id is computed before the push, so the first period gets 501. The rules are spread last
  // and could replace the fields above them.
  const add = (title: string, start: Date, end: Date, rules: RulesFrom) =>
    periods.push(
      create(FlexTimePeriodSchema, {
        id: FIRST_ID + periods.length,
        sorlaId: school.id,
        title,
        date: { ...toDate(start), seconds: 0 },
        startTime: format(start, 'HH:mm:ss'),
        endTime: format(end, 'HH:mm:ss'),
        ...rules(start),
      }),
    );

  // Minutes since midnight: 510 at 08:30, which leaves 929 until 23:59.
  const passed = now.getHours() * 60 + now.getMinutes();
  const left = LAST_MINUTE - passed;
  const at = (minute: number) => addMinutes(today, minute);
  const byStart: RulesFrom = start => ({
    ...OPEN,
    studentRegistrationDeadline: toDateTime(start),
    teacherRegistrationDeadline: toDateTime(start),
  });
  // At 08:30 this runs from 06:50 to 07:35. Shortly after midnight, both ends are held at 00:00
  // instead of falling on the day before.
  add('Flex 1', at(Math.max(0, passed - 100)), at(Math.max(0, passed - 55)), byStart);
  add('Flex 2', at(Math.max(0, passed - 20)), at(passed + Math.min(25, left)), () => OPEN);
  // Halving what is left keeps the start before the end of the day. At 23:50, 9 minutes are left,
  // so the period starts at 23:54 and is cut off at 23:59.
  const soon = passed + Math.min(60, Math.floor(left / 2));
  add('Flex 3', at(soon), at(Math.min(LAST_MINUTE, soon + 45)), start => ({
    ...OPEN,
    studentRegistrationDeadline: toDateTime(start),
  }));

  let variant = 0;
  // Today is left out because it already has its three periods.
  for (let offset = -DAYS; offset <= DAYS; offset++) {
    const day = addDays(today, offset);
    if (offset === 0 || isWeekend(day)) continue;
    const start = set(day, { hours: 10, minutes: 50 });
    // Two weeks hold ten weekdays, so the seven variants all appear and the first three come
    // twice. The last variant falls at most 11 days ahead, so its deadline of 14 days before the
    // start has passed. The counter moves only for days to come.
    const rules = offset < 0 ? byStart : VARIANTS[variant++ % VARIANTS.length]!;
    add('Flex time', start, addMinutes(start, 40), rules);
  }
  return periods;
}
