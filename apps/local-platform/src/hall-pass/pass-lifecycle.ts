import { Code, ConnectError } from '@connectrpc/connect';
import { addMinutes } from 'date-fns/addMinutes';
import { max } from 'date-fns/max';
import { fromDateTime } from '#domain/date/proto-date-converters.ts';
import { hallPassErrorLabel } from '#domain/hall-pass/hall-pass-error-type.ts';
import { HallPassStatus, isPassRunning, passStatusOf } from '#domain/hall-pass/hall-pass-status.ts';
import { passEndingRules } from '#domain/hall-pass/hall-pass-rules.ts';
import { clock } from '../clock.ts';
import { personArchived, personMoved } from '../people/people-events.ts';
import { displayNameOf, personView } from '../people/person-view.ts';
import { isVisibleTo } from '../people/visible-people.ts';
import { runLater } from '../run-later.ts';
import { type Person, type School, schoolData } from '../school.ts';
import { getSetting } from '../sorla/sorla-settings.ts';
import { type StoredPass, classFields, dateTimeOf, hallPasses, typeOf } from './hall-passes.ts';
import { announce } from './pass-notices.ts';
import { bookingsBefore, bookingsSince } from './pass-bookings.ts';
import { type Refusal, refusalsOf } from './pass-rules.ts';

/** If there is no overdue timeout, a pass that nobody ends lasts for a school day. */
const SCHOOL_DAY_MINUTES = 480;

const cancelJobs = new WeakMap<StoredPass, () => void>();

/**
 * The planned passes by their start. A whole grade may leave at once, so the other passes are looked up
 * only once.
 */
const plannedAt = schoolData(() => new Map<number, Set<StoredPass>>());

export const stateOf = (pass: StoredPass) => passStatusOf(pass, clock.now()).state;

/** Whether the student is out with this pass now. */
export const isOut = (pass: StoredPass): boolean => isPassRunning(passStatusOf(pass, clock.now()));

const minutesOf = ({ startDateTime, expiredDateTime }: StoredPass): number =>
  (+fromDateTime(expiredDateTime!) - +fromDateTime(startDateTime!)) / 60_000;

/**
 * Sets the times at which the pass starts, is due and ends automatically, and the class that the
 * student leaves then.
 */
export function setTimes(school: School, pass: StoredPass, start: Date, minutes: number): void {
  const { endsManually } = passEndingRules(typeOf(school, pass), key => getSetting(school, key));
  const timeout = getSetting(school, 'PASS_OVERDUE_TIMEOUT') || SCHOOL_DAY_MINUTES;
  const expiry = addMinutes(start, minutes);
  pass.startDateTime = dateTimeOf(start);
  pass.expiredDateTime = dateTimeOf(expiry);
  pass.endedTime = dateTimeOf(addMinutes(expiry, endsManually ? timeout : 0));
  const studentHash = pass.recipientPersonView!.personHash;
  Object.assign(pass, classFields(school, studentHash, start));
}

/** Schedules the next change of the pass. Call it after every change. */
export function followClock(school: School, pass: StoredPass): void {
  cancelJobs.get(pass)?.();
  const at = (time: Date, job: () => void) => {
    const run = () => hallPasses(school).passes.includes(pass) && job();
    cancelJobs.set(pass, runLater(school, time, run));
  };
  const status = passStatusOf(pass, clock.now());

  if (status.state === HallPassStatus.PENDING_APPROVAL && pass.requestDeadline) {
    at(pass.requestDeadline, () => {
      pass.deniedTime = dateTimeOf(clock.now());
      pass.status = HallPassStatus.EXPIRED;
      announce(school, pass, 'lapsed');
    });
  } else if (status.state === HallPassStatus.SCHEDULED) {
    const start = status.start!;
    const planned = plannedAt(school).get(+start) ?? new Set();
    if (!plannedAt(school).has(+start)) runLater(school, start, () => startPlanned(school, start));
    plannedAt(school).set(+start, planned.add(pass));
    cancelJobs.set(pass, () => planned.delete(pass));
  } else if (isPassRunning(status)) {
    at(status.end!, () => announce(school, pass, 'ended'));
  }
}

function startPlanned(school: School, time: Date): void {
  const planned = plannedAt(school).get(+time)!;
  plannedAt(school).delete(+time);
  const bookings = bookingsSince(school, time);
  for (const booking of bookings.filter(({ pass }) => planned.has(pass))) {
    const { pass, studentHash, start } = booking;
    const [refusal] = refusalsOf(school, pass, 'leaving', bookingsBefore(booking, bookings));
    if (refusal) {
      restrictPass(pass, refusal);
      announce(school, pass, 'restricted');
      continue;
    }
    // The day's bell schedule may have changed since.
    Object.assign(pass, classFields(school, studentHash, start));
    announce(school, pass, 'started');
    followClock(school, pass);
  }
}

/** Throws if a rule forbids the student to leave with this pass. */
export function ensureMayLeave(school: School, pass: StoredPass): void {
  const start = fromDateTime(pass.startDateTime!);
  // Whoever is to leave later is asked then.
  const latest = max([start, clock.now()]);
  const others = bookingsSince(school, start).filter(other => other.start <= latest);
  const [refusal] = refusalsOf(school, pass, 'leaving', others);
  if (refusal) throw new ConnectError(hallPassErrorLabel(refusal.errorCode), Code.Aborted);
}

/** Moves the start of a planned or requested pass. Throws if a rule forbids to leave then. */
function leaveAt(school: School, pass: StoredPass, start: Date): void {
  const moved = { ...pass };
  setTimes(school, moved, start, minutesOf(pass));
  ensureMayLeave(school, moved);
  Object.assign(pass, moved);
}

/** Records that a rule has refused the pass. Reports then show it as restricted. */
export function restrictPass(pass: StoredPass, refusal: Refusal): void {
  const { errorCode, deniedByBlackout, deniedByNoParty } = refusal;
  Object.assign(pass, {
    deniedByBlackout,
    deniedByNoParty,
    status: HallPassStatus.RESTRICTED,
    deniedTime: dateTimeOf(clock.now()),
    deniedByError: errorCode,
    deniedByReason: hallPassErrorLabel(errorCode),
  });
  // Otherwise it would count as active.
  delete pass.approvalDate;
}

/** The pass starts now, unless it was requested for later. */
export function approvePass(school: School, pass: StoredPass, by: Person, note: string): void {
  const now = clock.now();
  leaveAt(school, pass, max([now, fromDateTime(pass.startDateTime!)]));
  pass.approvalDate = dateTimeOf(now);
  pass.approvedByPersonView = personView(by);
  pass.noteToRequester = note;
  followClock(school, pass);
  announce(school, pass, 'approved', by.hash);
}

export function denyPass(school: School, pass: StoredPass, by: Person, note: string): void {
  pass.deniedTime = dateTimeOf(clock.now());
  pass.deniedByPerson = displayNameOf(by);
  pass.deniedByHash = by.hash;
  // Otherwise reports would go on showing it as overridden.
  pass.status = '';
  pass.noteToRequester = note;
  followClock(school, pass);
  announce(school, pass, 'denied', by.hash);
}

/** Deletes the pass, because a cancelled request or scheduled pass never took place. */
export function cancelPass(school: School, pass: StoredPass, by: Person): void {
  const { passes } = hallPasses(school);
  passes.splice(passes.indexOf(pass), 1);
  announce(school, pass, pass.approvalDate ? 'ended' : 'withdrawn', by.hash);
}

export function startPass(school: School, pass: StoredPass): void {
  leaveAt(school, pass, clock.now());
  followClock(school, pass);
  announce(school, pass, 'started');
}

export function endPass(school: School, pass: StoredPass, by: Person, time = clock.now()): void {
  pass.endedTime = dateTimeOf(time);
  pass.endedByPersonView = personView(by);
  followClock(school, pass);
  announce(school, pass, 'ended', by.hash);
}

/** Returns the passes with which the student is out now, so that other topics can end them. */
export const runningPassesOf = (school: School, studentHash: string): StoredPass[] =>
  hallPasses(school).passes.filter(
    pass => pass.recipientPersonView!.personHash === studentHash && isOut(pass),
  );

/** Ends a running pass, and cancels one that is planned or requested. */
export function closePass(school: School, pass: StoredPass, student: Person): void {
  const status = passStatusOf(pass, clock.now());
  const { PENDING_APPROVAL, SCHEDULED } = HallPassStatus;
  if (isPassRunning(status)) endPass(school, pass, student);
  else if (status.state === PENDING_APPROVAL || status.state === SCHEDULED) {
    cancelPass(school, pass, student);
  }
}

function closePasses(
  school: School,
  student: Person,
  isMeant: (pass: StoredPass) => boolean = () => true,
): void {
  const own = hallPasses(school).passes.filter(
    pass => pass.recipientPersonView!.personHash === student.hash && isMeant(pass),
  );
  for (const pass of own) closePass(school, pass, student);
}

// Otherwise reports would say that students who have left went out later, or haven't returned.
personArchived.on((school, student) => closePasses(school, student));

// In a district, the teacher at the old school could neither end nor cancel these passes any more.
personMoved.on((school, { after: student }) =>
  closePasses(school, student, ({ authorPersonView }) => {
    const author = school.people.get(authorPersonView!.personHash);
    return !!author && !isVisibleTo(school, author)(student);
  }),
);
