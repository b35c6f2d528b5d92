/*
 * Turns one request from staff, a student or a kiosk into hall passes for its recipients, either
 * as a dry run or for real. Both paths derive the request's facts from the caller, split the
 * recipients into present and gone people, and build a draft pass for each present one, which the
 * rules then judge. They share a list of bookings that grows with each accepted pass, so that
 * earlier recipients count against the limits of later ones. The real path checks rights, teacher
 * and duration before its loop, then stores, schedules and announces pass by pass.
 */
import { create } from '@bufbuild/protobuf';
import { Code, ConnectError } from '@connectrpc/connect';
import { addSeconds } from 'date-fns/addSeconds';
import { max } from 'date-fns/max';
import { fromDateTime } from '#domain/date/proto-date-converters.ts';
import { HallPassErrorType } from '#domain/hall-pass/hall-pass-error-type.ts';
import { HallPassStatus } from '#domain/hall-pass/hall-pass-status.ts';
import { requestTimeoutSeconds, selfGrantedDuration } from '#domain/hall-pass/hall-pass-rules.ts';
import {
  type CheckHallPassValidityRequest,
  type CreateHallPassRequest,
  HallPassSchema,
  type HallPassType,
} from '#generated/hall_pass';
import { clock } from '../clock.ts';
import { displayNameOf, personView } from '../people/person-view.ts';
import { presentPeople } from '../people/present-people.ts';
import type { Person, School } from '../school.ts';
import { getSetting, sorlaSettings } from '../sorla/sorla-settings.ts';
import { type StoredPass, dateTimeOf, hallPasses } from './hall-passes.ts';
import { bookingsSince, toBooking } from './pass-bookings.ts';
import { followClock, restrictPass, setTimes } from './pass-lifecycle.ts';
import { announce } from './pass-notices.ts';
import {
  canGrantHallPass,
  ensure,
  isKiosk,
  isPassAdmin,
  isPassStaff,
  mayAssignType,
  mayCreatePasses,
} from './pass-rights.ts';
import { type Refusal, refusalsOf } from './pass-rules.ts';

/**
 * The highest duration that is accepted: 999 minutes pass the check in `durationOf`, 1000 throw.
 */
const MAX_MINUTES = 999;

/** Returns the reasons for which passes would be refused, without storing anything. */
export function checkPasses(school: School, caller: Person, sent: CheckHallPassValidityRequest) {
  // A check may come without a type. An id that is given but unknown still throws.
  const type = sent.hallPassTypeId ? findType(school, sent.hallPassTypeId) : undefined;
  const request = toPassRequest(school, caller, type, sent.startDate);
  const { people, gone } = recipientsOf(school, caller, sent.peopleHashes);
  const bookings = bookingsSince(school, request.start);
  const refused = people.flatMap(student => {
    const pass = newPass(school, student, request);
    const refusals = refusalsOf(school, pass, 'given', bookings);
    // Only an accepted student takes up room for the following ones. The list is a fresh array
    // from `bookingsSince`, so this doesn't touch the stored passes.
    if (!refusals.length) bookings.push(toBooking(school, pass));
    return refusals.map(refusal => toError(student, type, refusal));
  });
  return [...refused, ...gone];
}

/** Stores a pass, a request or a refusal for each recipient. */
export function issuePasses(school: School, caller: Person, sent: CreateHallPassRequest) {
  const type = findType(school, sent.hallPassTypeId);
  const request = toPassRequest(school, caller, type, sent.startDateTime);
  const { isStudentCreated } = request;
  ensure(sorlaSettings(school).featureToggle.hallPassEnabled);
  ensure(
    request.isKiosk ? getSetting(school, 'PASS_HALLPASS_KIOSK') : mayCreatePasses(school, caller),
  );
  ensure(mayAssignType(school, caller, type));
  // Only staff may override the rules. A student or kiosk that tries fails as a whole, before
  // anything is stored.
  ensure(!(isStudentCreated && sent.ignoreRestrictions));
  const { people, gone } = recipientsOf(school, caller, sent.personHashIssuedTo);
  const teacher = namedTeacher(school, caller, sent.teacherHash, type, request);
  // Staff who name another teacher always send a request. When a student names one, the pass waits
  // for approval only if its type requires that. Otherwise it is granted at once and the teacher
  // is just told about it.
  const needsApproval = !!teacher && (!isStudentCreated || type.requireTeacherApproval);
  const minutes = durationOf(school, request, sent.hallPassDuration);
  const timeout = requestTimeoutSeconds(isStudentCreated ? 'student' : 'staff', key =>
    getSetting(school, key),
  );
  const mayBypassBlackout =
    isPassAdmin(school, caller) || getSetting(school, 'PASS_STAFF_BLACKOUT_BYPASS');
  // Without `ignoreRestrictions` every refusal is final. With it, the only one that can still be
  // final is a blackout, for a caller who may not bypass blackouts.
  const isFinal = ({ errorCode }: Refusal) =>
    !sent.ignoreRestrictions ||
    (errorCode === HallPassErrorType.BLACK_OUT_WINDOW && !mayBypassBlackout);

  const now = clock.now();
  // Taken before the loop stores anything. The loop adds its own passes to this list, so reading
  // it later would count them twice.
  const bookings = bookingsSince(school, request.start);
  const created: StoredPass[] = [];
  const errors: ReturnType<typeof toError>[] = [];
  for (const student of people) {
    // At a kiosk the caller is not the student, so a student-created pass is attributed to its
    // recipient. `creatorHash` still records the caller.
    const asker = isStudentCreated ? student : caller;
    const pass: StoredPass = {
      ...newPass(school, student, request, minutes),
      authorPersonView: personView(teacher ?? asker),
      ...(teacher && { requestedByPersonView: personView(asker) }),
      createdBy: displayNameOf(asker),
      note: sent.note,
      creatorHash: caller.hash,
      listId: sent.listId,
    };
    const refusals = refusalsOf(school, pass, 'given', bookings);
    // Refused passes are stored too. This has to come before `followClock` and `announce`, whose
    // timed jobs and notices do nothing for a pass that is missing from this list.
    hallPasses(school).passes.push(pass);
    const final = refusals.filter(isFinal);
    // The response lists all final refusals, but the pass records the first one only. A refused
    // pass gets no booking, so it doesn't use up a limit for the next student.
    if (final[0]) {
      errors.push(...final.map(refusal => toError(student, type, refusal)));
      restrictPass(pass, final[0]);
      continue;
    }
    if (refusals.length) {
      // Reached only with `ignoreRestrictions`, when none of the refusals is final. The pass goes
      // ahead and keeps a record of the broken rules.
      pass.status = HallPassStatus.OVERRIDDEN;
      pass.overriddenRules = refusals.map(({ errorCode }) => errorCode);
      pass.besidePassIds = refusals.flatMap(({ besidePassIds = [] }) => besidePassIds);
    }
    // A pass gets either a deadline or an approval date. A granted pass for a later start is
    // approved now as well.
    if (needsApproval) pass.requestDeadline = addSeconds(now, timeout);
    else pass.approvalDate = dateTimeOf(now);
    created.push(pass);
    // `toBooking` reads the approval date, so it has to run after that has been set.
    bookings.push(toBooking(school, pass));
    followClock(school, pass);
    announce(school, pass, needsApproval ? 'requested' : 'granted', caller.hash);
    if (teacher && !needsApproval) announce(school, pass, 'named', caller.hash);
  }
  return { created, errors: [...errors, ...gone] };
}

export function findType(school: School, id: number): HallPassType {
  const type = hallPasses(school).types.find(one => one.id === id);
  if (!type) throw new ConnectError('There is no such pass type', Code.NotFound);
  return type;
}

/**
 * The caller determines whether the pass belongs to a kiosk or a student. The request's own fields
 * aren't trusted.
 */
function toPassRequest(
  school: School,
  caller: Person,
  type: HallPassType | undefined,
  start: CreateHallPassRequest['startDateTime'],
) {
  // Anyone who isn't pass staff counts as a student here, including a kiosk without staff rights.
  // Their passes start now, and staff can't backdate: a start in the past is raised to the current
  // time.
  const isStudentCreated = !isPassStaff(school, caller);
  return {
    type,
    // Only staff can schedule passes.
    start: max([clock.now(), start && !isStudentCreated ? fromDateTime(start) : 0]),
    isStudentCreated,
    isKiosk: isKiosk(school, caller),
  };
}
type PassRequest = ReturnType<typeof toPassRequest>;

function recipientsOf(school: School, caller: Person, hashes: readonly string[]) {
  // Other callers may list nobody but themselves. One foreign hash rejects the whole request,
  // while an empty list is accepted and yields no passes.
  const mayNameOthers = isPassStaff(school, caller) || isKiosk(school, caller);
  ensure(mayNameOthers || hashes.every(hash => hash === caller.hash));
  const { people, gone } = presentPeople(school, caller, hashes);
  return {
    people,
    gone: gone.map(({ personHash, personName: name }) => ({
      errorCode: HallPassErrorType.GONE,
      personHash,
      name,
    })),
  };
}

/** Returns the staff member in the request, unless it is the caller. */
function namedTeacher(
  school: School,
  caller: Person,
  hash: string,
  type: HallPassType,
  request: PassRequest,
): Person | undefined {
  // Staff never have to name a teacher. Students do if the type needs approval, or if the school's
  // setting asks for it and they aren't at a kiosk.
  const mustName =
    request.isStudentCreated &&
    (type.requireTeacherApproval || (!request.isKiosk && getSetting(school, 'PASS_ASSIGN_STAFF')));
  // If a teacher is required, naming oneself doesn't skip the lookup below, so students can't
  // stand in for the teacher unless they can grant passes.
  if (!mustName && (!hash || hash === caller.hash)) return undefined;
  const teacher = school.people.get(hash);
  if (teacher && canGrantHallPass(school, teacher)) return teacher;
  throw new ConnectError('Name a teacher who can approve passes', Code.InvalidArgument);
}

/** Students can't choose the duration of their passes. */
function durationOf(school: School, { type, isStudentCreated }: PassRequest, sent = 0): number {
  // Checked before the duration is dropped for students, so a student who sends 1000 gets an error
  // as well.
  if (sent < 0 || sent > MAX_MINUTES) {
    throw new ConnectError('The duration is out of range', Code.InvalidArgument);
  }
  const usual = selfGrantedDuration(type?.defaultHallPassTime ?? 0, key => getSetting(school, key));
  // A staff value of 15 gives 15 minutes and 0 gives the usual duration. A student gets the usual
  // duration in both cases.
  return isStudentCreated ? usual : sent || usual;
}

function newPass(
  school: School,
  student: Person,
  request: PassRequest,
  minutes = durationOf(school, request),
): StoredPass {
  // Builds a draft without storing it. `setTimes` looks up the type and the recipient's class
  // through the pass, so both fields must be filled before it runs.
  const pass = create(HallPassSchema, {
    id: hallPasses(school).newId(),
    typeId: request.type?.id ?? 0,
    recipientPersonView: personView(student),
    studentCreated: request.isStudentCreated,
    isKiosk: request.isKiosk,
  });
  setTimes(school, pass, request.start, minutes);
  return pass;
}

/**
 * A refusal without a limit reports 0 as `maxPasses`, and a check without a type reports an empty
 * name.
 */
const toError = (student: Person, type: HallPassType | undefined, refusal: Refusal) => ({
  errorCode: refusal.errorCode,
  personHash: student.hash,
  name: displayNameOf(student),
  maxPasses: refusal.maxPasses ?? 0,
  hallPassName: type?.name ?? '',
});
