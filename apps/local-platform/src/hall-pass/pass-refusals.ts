/*
 * Decides which rules forbid a pass, for the students of one request in turn. The checker reads
 * the bookings around the start once and narrows them down to those running then and those of that
 * day. For each student, a table of rules looks at these facts, and each broken rule becomes a
 * refusal with its details. Students who get a pass have to be admitted before the next one is
 * checked, because that adds them to the shared list of running passes.
 */
import { addMinutes } from 'date-fns/addMinutes';
import { format } from 'date-fns/format';
import { isSameDay } from 'date-fns/isSameDay';
import { max } from 'date-fns/max';
import { startOfDay } from 'date-fns/startOfDay';
import { fromDateTime } from '#domain/date/proto-date-converters.ts';
import { HallPassErrorType } from '#domain/hall-pass/hall-pass-error-type.ts';
import { getBlockDays } from '#domain/hall-pass/hall-pass-rules.ts';
import { MembershipListFlag } from '#domain/membership-list/membership-list-flag.ts';
import type { HallPassType } from '#generated/hall_pass';
import { clock } from '../clock.ts';
import { membershipLists } from '../membership-list/membership-lists.ts';
import type { Person, School } from '../school.ts';
import { getSetting } from '../sorla/sorla-settings.ts';
import { hallPasses, isTakenBack, typeOf } from './hall-passes.ts';
import { activeLists, isOnList } from './pass-rights.ts';

export interface PassRequest {
  /** Undefined in a check without a type. */
  readonly type: HallPassType | undefined;
  readonly start: Date;
  readonly isStudentCreated: boolean;
  readonly isKiosk: boolean;
}

/**
 * Says what was hit: the limit that was reached, the id of the blackout, or the id of the no-party
 * list.
 */
interface RefusalDetails {
  readonly maxPasses?: number;
  readonly deniedByBlackout?: number;
  readonly deniedByNoParty?: number;
}

export interface Refusal extends RefusalDetails {
  readonly errorCode: HallPassErrorType;
}

/** A pass or an open request, in the form that the limits need. */
interface Booking {
  readonly studentHash: string;
  readonly typeId: number;
  /**
   * Set if the type of this pass is exempt. Such a pass doesn't use up the general limits for
   * others either.
   */
  readonly ignoresLimits: boolean;
  readonly isStudentCreated: boolean;
  readonly start: Date;
  readonly end: Date;
}

interface Facts extends PassRequest {
  readonly school: School;
  readonly student: Person;
  /** The student's passes on the day on which the pass starts. */
  readonly own: readonly Booking[];
  /** All passes that are running when the pass starts. */
  readonly running: readonly Booking[];
}

/**
 * A truthy result refuses the pass: `true` without details, an object with them. False and
 * undefined let it through.
 */
type Rule = (facts: Facts) => RefusalDetails | boolean | undefined;

/** 0 means that there is no limit. */
const reached = (bookings: readonly Booking[], maxPasses = 0) =>
  maxPasses > 0 && bookings.length >= maxPasses ? { maxPasses } : undefined;

const limited = (bookings: readonly Booking[]) => bookings.filter(one => !one.ignoresLimits);
const selfMade = (bookings: readonly Booking[]) =>
  limited(bookings).filter(one => one.isStudentCreated);
/**
 * Without a type this finds nothing, so the limits per type can't be reached. Exempt passes are
 * included, since `ignoreLimits` doesn't lift a type's own limits.
 */
const ofType = (bookings: readonly Booking[], type: HallPassType | undefined) =>
  bookings.filter(({ typeId }) => typeId === type?.id);

/**
 * The type demands a rule for each error code except `GONE`, which concerns missing people.
 * Refusals come back in the order of this table.
 */
const RULES: Record<Exclude<keyof typeof HallPassErrorType, 'GONE'>, Rule> = {
  // The first limit that is reached is the one reported. With two passes, a student on the
  // `TWO_PASS` list is refused with a maximum of 2. With one pass, that list allows another, but a
  // general limit of 1 still refuses it, so a list can't raise the school's limit.
  MAX_PASSES: ({ school, student, type, own, isStudentCreated }) =>
    !type?.ignoreLimits &&
    (reached(limited(own), isOnList(school, 'ONE_PASS', student) ? 1 : 0) ??
      reached(limited(own), isOnList(school, 'TWO_PASS', student) ? 2 : 0) ??
      reached(limited(own), getSetting(school, 'PASS_MAX_PASSES')) ??
      (isStudentCreated && reached(selfMade(own), getSetting(school, 'PASS_MAX_STUDENT_PASSES')))),

  // Refuses if another member of the same group is out. The student's own passes are left out, as
  // `HALL_PASS_ACTIVE` covers them.
  NO_PARTY({ school, student: { hash }, running }) {
    const group = activeLists(school, 'NO_PARTY').find(
      ({ flags, members }) =>
        flags.includes(MembershipListFlag.HALL_PASS_ENABLED) &&
        members.includes(hash) &&
        running.some(({ studentHash }) => studentHash !== hash && members.includes(studentHash)),
    );
    return group && { deniedByNoParty: group.id };
  },

  NO_PASS: ({ school, student }) => isOnList(school, 'NO_PASS', student),

  // Counts the whole school. With a limit of 5 and 4 running passes, the first student gets
  // through and, once admitted, makes the next one fail.
  MAX_ACTIVE_PASSES: ({ school, type, running, isStudentCreated }) =>
    !type?.ignoreLimits &&
    (reached(limited(running), getSetting(school, 'PASS_MAX_ACTIVE_PASSES')) ??
      (isStudentCreated &&
        reached(selfMade(running), getSetting(school, 'PASS_MAX_ACTIVE_STUDENT_PASSES')))),

  MAX_HALL_PASS_TYPE_PASSES: ({ type, running }) =>
    reached(ofType(running, type), type?.maxSimultaneousPasses),

  NOT_IN_HALL_PASS_TYPE_LIST({ school, student, type }) {
    // A type without a list, or with an inactive one, is open to everybody.
    const list = membershipLists(school).get(type?.membershipListId ?? 0);
    return !!list?.active && !list.members.includes(student.hash);
  },

  BLACK_OUT_WINDOW({ school, type, start }) {
    if (type?.ignoreBlackout) return false;
    // Times are compared as text, which works as long as the slots use the same padded 24-hour
    // format. A slot from 10:00:00 to 10:30:00 blocks a start at 10:00:00, but not at 10:30:00.
    // Only the start matters: a pass from 9:55 may run into the slot.
    const [day, time] = [format(start, 'EEEE'), format(start, 'HH:mm:ss')];
    const blackout = hallPasses(school).blackouts.find(
      one =>
        one.active &&
        getBlockDays(one).some(blocked => blocked === day) &&
        one.hallPassBlackOutSchedule.some(slot => slot.startTime <= time && time < slot.endTime),
    );
    return blackout && { deniedByBlackout: blackout.id };
  },

  NOT_PAST_MIN_WAIT_PERIOD({ school, type, own, start, isStudentCreated }) {
    const wait = getSetting(school, 'PASS_MIN_WAIT_STUDENT_PASS');
    // If the last pass ended at 10:00 and the wait is 10 minutes, a start at 10:05 is refused and
    // one at 10:10 is allowed. A wait of 0 refuses nothing.
    const isTooSoon = ({ end }: Booking) => end <= start && start < addMinutes(end, wait);
    return isStudentCreated && !type?.ignoreLimits && selfMade(own).some(isTooSoon);
  },

  // Applies to exempt types as well, so nobody holds two passes at once.
  HALL_PASS_ACTIVE: ({ student, running }) =>
    running.some(({ studentHash }) => studentHash === student.hash),

  MAX_TYPE_PASSES: ({ type, own }) => reached(ofType(own, type), type?.dailyPassLimit),

  HALL_PASS_NOT_ENABLED: ({ school }) => !getSetting(school, 'PASS_HALLPASS_ENABLE'),

  NOT_AVAILABLE_IN_KIOSK: ({ type, isKiosk }) => isKiosk && !!type && !type.availableInKiosk,

  HALL_PASS_TYPE_NOT_ACTIVE: ({ type }) => !!type && !type.active,
};

/**
 * Checks the students of one request one after the other. Call `admit` for each student who gets a
 * pass, so that the limits and no-party groups take them into account for the following ones.
 */
export function createPassChecker(school: School, request: PassRequest) {
  const { type, start, isStudentCreated } = request;
  const bookings = bookingsAround(school, start);
  // The end is exclusive: a pass that ends at 10:00 no longer counts for a start at 10:00.
  const running = bookings.filter(one => one.start <= start && start < one.end);
  const ofDay = bookings.filter(one => isSameDay(one.start, start));

  return {
    refusalsOf(student: Person): Refusal[] {
      const own = ofDay.filter(({ studentHash }) => studentHash === student.hash);
      const facts = { ...request, school, student, own, running };
      // Runs all rules instead of stopping at the first, so the caller sees each reason.
      return Object.entries(RULES).flatMap(([name, findRefusal]) => {
        const refusal = findRefusal(facts);
        const errorCode = HallPassErrorType[name as keyof typeof RULES];
        return refusal ? { errorCode, ...(refusal !== true && refusal) } : [];
      });
    },

    admit({ hash: studentHash }: Person): void {
      const ignoresLimits = !!type?.ignoreLimits;
      const typeId = type?.id ?? 0;
      // The list has already been filtered by time, and no rule reads the end of a running pass,
      // so the start will do. A student who is named twice is refused by `HALL_PASS_ACTIVE` the
      // second time.
      running.push({ studentHash, typeId, ignoresLimits, isStudentCreated, start, end: start });
    },
  };
}

/** Open requests count too. Otherwise a student could send requests to several teachers. */
function bookingsAround(school: School, start: Date): Booking[] {
  const dayStart = startOfDay(start);
  // The extra second keeps overdue students out for a start right now. If a pass was due at 9:50
  // and it is 10:00, it is expected to end at 10:00:01, so it counts at 10:00 but not at 10:30.
  const justAfterNow = new Date(clock.now().getTime() + 1000);
  const bookings: Booking[] = [];
  for (const pass of hallPasses(school).passes) {
    if (pass.deniedTime || !pass.endedTime || isTakenBack(pass)) continue;
    // Until somebody ends the pass, this is the time at which it would end automatically.
    const end = fromDateTime(pass.endedTime);
    if (end < dayStart) continue;
    // For a later start, assume that students who are out now will return on time.
    const expectedEnd = max([fromDateTime(pass.expiredDateTime!), justAfterNow]);
    // An approved pass that ended early frees its place at once: due at 10:15 but ended at 10:05,
    // it counts until 10:05. An open request keeps the expected end.
    bookings.push({
      studentHash: pass.recipientPersonView!.personHash,
      typeId: pass.typeId,
      ignoresLimits: !!typeOf(school, pass)?.ignoreLimits,
      isStudentCreated: pass.studentCreated,
      start: fromDateTime(pass.startDateTime!),
      end: end < expectedEnd && pass.approvalDate ? end : expectedEnd,
    });
  }
  return bookings;
}
