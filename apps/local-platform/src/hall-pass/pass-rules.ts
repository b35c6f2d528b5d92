import { addMinutes } from 'date-fns/addMinutes';
import { format } from 'date-fns/format';
import { isSameDay } from 'date-fns/isSameDay';
import { fromDateTime } from '#domain/date/proto-date-converters.ts';
import { HallPassErrorType } from '#domain/hall-pass/hall-pass-error-type.ts';
import { getBlockDays } from '#domain/hall-pass/hall-pass-rules.ts';
import { MembershipListFlag } from '#domain/membership-list/membership-list-flag.ts';
import type { HallPassType } from '#generated/hall_pass';
import { membershipLists } from '../membership-list/membership-lists.ts';
import type { School } from '../school.ts';
import { getSetting } from '../sorla/sorla-settings.ts';
import { type StoredPass, hallPasses, typeOf } from './hall-passes.ts';
import { type Booking, bookingsSince, toBooking } from './pass-bookings.ts';
import { activeLists, isOnList } from './pass-rights.ts';

type RuleName = Exclude<keyof typeof HallPassErrorType, 'GONE'>;

/**
 * How a student comes to be out:
 * - "given": somebody gives or plans a pass, or asks for one.
 * - "leaving": a planned pass starts, by itself or by "Start", or a request is approved.
 * - "automatic": a check-in or behavior comes with a pass. Whoever arrives late during a blackout has
 *   to get to class, and whoever is sent to the office during a restroom pass needs another one.
 */
type Way = 'given' | 'leaving' | 'automatic';

/**
 * When each rule is asked. Those at the end were kept when the pass was planned. They aren't asked
 * again, because a restroom pass that nobody has ended must not keep anybody from the nurse.
 */
// prettier-ignore
const ASKED: Record<RuleName, readonly Way[]> = {
  NO_PARTY:                   ['given', 'leaving'],
  NO_PASS:                    ['given', 'leaving'],
  BLACK_OUT_WINDOW:           ['given', 'leaving'],

  HALL_PASS_NOT_ENABLED:      ['given', 'automatic'],
  HALL_PASS_TYPE_NOT_ACTIVE:  ['given', 'automatic'],

  HALL_PASS_ACTIVE:           ['given'],
  MAX_PASSES:                 ['given'],
  MAX_TYPE_PASSES:            ['given'],
  MAX_ACTIVE_PASSES:          ['given'],
  MAX_HALL_PASS_TYPE_PASSES:  ['given'],
  NOT_PAST_MIN_WAIT_PERIOD:   ['given'],
  NOT_IN_HALL_PASS_TYPE_LIST: ['given'],
  NOT_AVAILABLE_IN_KIOSK:     ['given'],
};

interface RefusalDetails {
  readonly maxPasses?: number;
  readonly deniedByBlackout?: number;
  readonly deniedByNoParty?: number;
  /** The passes of those who are to be kept apart from the student. */
  readonly besidePassIds?: readonly number[];
}

export interface Refusal extends RefusalDetails {
  readonly errorCode: HallPassErrorType;
}

interface Facts extends Booking {
  readonly school: School;
  /** Undefined in a check without a type. */
  readonly type: HallPassType | undefined;
  /** The student's other passes on the day on which the pass starts. */
  readonly own: readonly Booking[];
  /** All passes with which somebody is out when this one starts. */
  readonly running: readonly Booking[];
  /** All passes with which somebody is out at some time during this one. */
  readonly meanwhile: readonly Booking[];
}

type Rule = (facts: Facts) => RefusalDetails | boolean | undefined;

/** 0 means that there is no limit. */
const reached = (count: number, maxPasses = 0) =>
  maxPasses > 0 && count >= maxPasses ? { maxPasses } : undefined;

const limited = (bookings: readonly Booking[]) => bookings.filter(one => !one.ignoresLimits);
const selfMade = (bookings: readonly Booking[]) =>
  limited(bookings).filter(({ pass }) => pass.studentCreated);
const ofType = (bookings: readonly Booking[], type: HallPassType | undefined) =>
  bookings.filter(({ pass }) => pass.typeId === type?.id);

const RULES: Record<RuleName, Rule> = {
  MAX_PASSES: ({ school, studentHash, ignoresLimits, own, pass }) =>
    !ignoresLimits &&
    (reached(limited(own).length, isOnList(school, 'ONE_PASS', studentHash) ? 1 : 0) ??
      reached(limited(own).length, isOnList(school, 'TWO_PASS', studentHash) ? 2 : 0) ??
      reached(limited(own).length, getSetting(school, 'PASS_MAX_PASSES')) ??
      (pass.studentCreated &&
        reached(selfMade(own).length, getSetting(school, 'PASS_MAX_STUDENT_PASSES')))),

  NO_PARTY({ school, studentHash, meanwhile, pass }) {
    const groups = activeLists(school, 'NO_PARTY').filter(
      ({ flags, members }) =>
        flags.includes(MembershipListFlag.HALL_PASS_ENABLED) && members.includes(studentHash),
    );
    const others = meanwhile.filter(
      other => other.studentHash !== studentHash && !other.pass.besidePassIds?.includes(pass.id),
    );
    const idsIn = ({ members }: (typeof groups)[number]) =>
      others.filter(other => members.includes(other.studentHash)).map(other => other.pass.id);
    const group = groups.find(one => idsIn(one).length);
    return group && { deniedByNoParty: group.id, besidePassIds: groups.flatMap(idsIn) };
  },

  NO_PASS: ({ school, studentHash }) => isOnList(school, 'NO_PASS', studentHash),

  MAX_ACTIVE_PASSES: ({ school, ignoresLimits, running, pass }) =>
    !ignoresLimits &&
    (reached(limited(running).length, getSetting(school, 'PASS_MAX_ACTIVE_PASSES')) ??
      (pass.studentCreated &&
        reached(selfMade(running).length, getSetting(school, 'PASS_MAX_ACTIVE_STUDENT_PASSES')))),

  MAX_HALL_PASS_TYPE_PASSES: ({ type, running }) =>
    reached(ofType(running, type).length, type?.maxSimultaneousPasses),

  NOT_IN_HALL_PASS_TYPE_LIST({ school, studentHash, type }) {
    const list = membershipLists(school).get(type?.membershipListId ?? 0);
    return !!list?.active && !list.members.includes(studentHash);
  },

  /** A pass may last into a blackout, but not start in one. */
  BLACK_OUT_WINDOW({ school, type, start }) {
    if (type?.ignoreBlackout) return false;
    const [day, time] = [format(start, 'EEEE'), format(start, 'HH:mm:ss')];
    const blackout = hallPasses(school).blackouts.find(
      one =>
        one.active &&
        getBlockDays(one).some(blocked => blocked === day) &&
        one.hallPassBlackOutSchedule.some(slot => slot.startTime <= time && time < slot.endTime),
    );
    return blackout && { deniedByBlackout: blackout.id };
  },

  NOT_PAST_MIN_WAIT_PERIOD({ school, ignoresLimits, own, start, pass }) {
    const wait = getSetting(school, 'PASS_MIN_WAIT_STUDENT_PASS');
    const isTooSoon = ({ end }: Booking) => end <= start && start < addMinutes(end, wait);
    return pass.studentCreated && !ignoresLimits && selfMade(own).some(isTooSoon);
  },

  /** Whoever has an appointment later may go to the restroom before it. */
  HALL_PASS_ACTIVE: ({ studentHash, running }) =>
    running.some(other => other.studentHash === studentHash),

  MAX_TYPE_PASSES: ({ type, own }) => reached(ofType(own, type).length, type?.dailyPassLimit),

  HALL_PASS_NOT_ENABLED: ({ school }) => !getSetting(school, 'PASS_HALLPASS_ENABLE'),

  NOT_AVAILABLE_IN_KIOSK: ({ type, pass }) => pass.isKiosk && !!type && !type.availableInKiosk,

  HALL_PASS_TYPE_NOT_ACTIVE: ({ type }) => !!type && !type.active,
};

/**
 * Returns the reasons for which the student may not be out with this pass. Everybody who comes to be
 * out goes through here, whatever the way. For many passes, look up the bookings only once.
 */
export function refusalsOf(
  school: School,
  pass: StoredPass,
  way: Way,
  bookings: readonly Booking[] = bookingsSince(school, fromDateTime(pass.startDateTime!)),
): Refusal[] {
  const booking = toBooking(school, pass);
  const { start, end, studentHash } = booking;
  // Open requests count for new passes. Otherwise a student could send requests to several teachers.
  const others = bookings.filter(
    other => other.pass.id !== pass.id && (way === 'given' || other.pass.approvalDate),
  );
  const facts: Facts = {
    ...booking,
    school,
    type: typeOf(school, pass),
    own: others.filter(one => one.studentHash === studentHash && isSameDay(one.start, start)),
    running: others.filter(one => one.start <= start && start < one.end),
    meanwhile: others.filter(one => one.start < end && start < one.end),
  };
  return (Object.keys(RULES) as RuleName[]).flatMap(name => {
    const errorCode = HallPassErrorType[name];
    if (!ASKED[name].includes(way) || pass.overriddenRules?.includes(errorCode)) return [];
    const refusal = RULES[name](facts);
    return refusal ? { errorCode, ...(refusal !== true && refusal) } : [];
  });
}
