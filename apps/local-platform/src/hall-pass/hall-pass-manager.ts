/*
 * Answers the calls that list, check, issue, approve, start, cancel and end hall passes. A call on
 * a single pass first looks it up and checks that the caller may see it, then checks the right to
 * the action, then the state of the pass, and only then hands over to the lifecycle functions that
 * change it. Lists go through one common selection of current passes, which is narrowed by state,
 * person or search text. States are worked out from the platform's clock when asked for, so a pass
 * can change state without any call.
 */
import { Code, ConnectError, type HandlerContext } from '@connectrpc/connect';
import { clamp } from 'date-fns/clamp';
import { isSameDay } from 'date-fns/isSameDay';
import { subMinutes } from 'date-fns/subMinutes';
import { fromDateTime } from '#domain/date/proto-date-converters.ts';
import { HallPassStatus, passStatusOf } from '#domain/hall-pass/hall-pass-status.ts';
import { passEndingRules } from '#domain/hall-pass/hall-pass-rules.ts';
import { plain } from '#domain/name-search/plain.ts';
import { Permission } from '#domain/role/permission.ts';
import type { GetHallPassesRequest } from '#generated/hall_pass';
import { HallPassManager } from '#generated/services/hall_pass_manager';
import { callerOf } from '../caller.ts';
import { clock } from '../clock.ts';
import type { ListSource } from '../lists/list-source.ts';
import { liveList } from '../lists/live-list.ts';
import { pageOf } from '../lists/page-of.ts';
import { platformService } from '../platform-service.ts';
import { isMember } from '../region.ts';
import type { Person, School } from '../school.ts';
import { getSetting } from '../sorla/sorla-settings.ts';
import { type StoredPass, hallPasses, typeOf } from './hall-passes.ts';
import { checkPasses, issuePasses } from './issue-passes.ts';
import {
  approvePass,
  cancelPass,
  denyPass,
  endPass,
  followClock,
  startPass,
  stateOf,
} from './pass-lifecycle.ts';
import {
  ensure,
  isIssuedBy,
  isKiosk,
  isPassAdmin,
  isPassStaff,
  isPassVisibleTo,
} from './pass-rights.ts';
import { passFor, withType } from './pass-view.ts';

const { HALL_PASS_CREATE, HALL_PASS_MANAGE, KIOSK_MANAGE } = Permission;
const { ACTIVE, DENIED, ENDED, OVERDUE, PENDING_APPROVAL, SCHEDULED } = HallPassStatus;

/**
 * The calls that are open to everybody check the pass itself, because students may access only
 * their own.
 */
const access = {
  streamSorlaHallPasses: [HALL_PASS_MANAGE],
  streamSorlaHallPassesControl: [HALL_PASS_MANAGE],
  getHallPasses: 'signed in',
  getHallPassesForRecipient: 'signed in',
  getSorlaHallPassTypesCounts: [HALL_PASS_MANAGE],
  checkHallPassValidity: [HALL_PASS_CREATE, KIOSK_MANAGE],
  createHallPass: [HALL_PASS_CREATE, KIOSK_MANAGE],
  approveHallPass: [HALL_PASS_MANAGE],
  startHallPass: [HALL_PASS_MANAGE],
  cancelHallPass: 'signed in',
  expireHallPass: 'signed in',
} as const;

export const hallPassManager = platformService(HallPassManager, access, school => {
  const { types, passes } = hallPasses(school);
  // Passes that are already stored when the service is built have nobody else to start following
  // them. `grantPass` does the same for the ones that it adds.
  for (const pass of passes) followClock(school, pass);

  // Without an argument it offers all current passes, as the live list needs. `getHallPasses`
  // passes a test of its own, which runs before the more costly step of adding type and names.
  const source = (
    isWanted: (pass: StoredPass, caller: Person) => boolean = () => true,
  ): ListSource<ReturnType<typeof withType>> => ({
    find: caller =>
      currentPasses(school, caller)
        .filter(pass => isWanted(pass, caller))
        .map(pass => withType(school, caller, pass)),
    idOf: ({ hallPass }) => String(hallPass.id),
    rules: {
      // Finds the text anywhere in the name, after both have gone through `plain`.
      query: ({ hallPass }, text) =>
        plain(hallPass.recipientPersonView!.displayName).includes(plain(String(text))),
      // Switched off, this rule lets every pass through; it doesn't select the passes of others.
      show_mine: ({ hallPass }, isOn, caller) => !isOn || isIssuedBy(hallPass, caller),
    },
  });
  const list = liveList(school, source());

  // An unknown id gives NotFound, and a pass that the caller may not see is rejected by `ensure`.
  // The search covers all stored passes, even ended or refused ones, so callers must still check
  // the state.
  function find(id: number, context: HandlerContext) {
    const caller = callerOf(context);
    const pass = passes.find(one => one.id === id);
    if (!pass) throw new ConnectError('There is no such pass', Code.NotFound);
    ensure(isPassVisibleTo(school, caller)(pass));
    return { pass, caller };
  }

  // The author of a request is the person who was asked for it. If a pass has no author, only an
  // administrator of passes can answer.
  const mayAnswer = (pass: StoredPass, caller: Person) =>
    pass.authorPersonView?.personHash === caller.hash || isPassAdmin(school, caller);

  return {
    streamSorlaHallPasses: list.stream,
    streamSorlaHallPassesControl: list.control,

    getHallPasses(request, context) {
      const states = wantedStates(request);
      // Made anew for each request, since the test depends on its flags. Filtering by state
      // happens here, before the page is cut, so a page isn't left short by unwanted passes.
      const wanted = source(
        (pass, caller) =>
          (!request.showCreated || isIssuedBy(pass, caller)) && states.includes(stateOf(pass)),
      );
      return { items: pageOf(wanted, callerOf(context), request).items };
    },

    /**
     * Returns only granted passes, the earliest first. So a running pass comes before a scheduled
     * one.
     */
    getHallPassesForRecipient: ({ recipientPersonHash }, context) => ({
      hallPass: currentPasses(school, callerOf(context))
        .filter(
          pass => pass.approvalDate && pass.recipientPersonView!.personHash === recipientPersonHash,
        )
        .sort((a, b) => +fromDateTime(a.startDateTime!) - +fromDateTime(b.startDateTime!))
        .map(pass => passFor(school, callerOf(context), pass)),
    }),

    getSorlaHallPassTypesCounts({ timeline }, context) {
      const states = { active: [ACTIVE, OVERDUE], expired: [ENDED], scheduled: [SCHEDULED] };
      // A request that names no timeline counts the passes that are out now, including overdue
      // ones.
      const wanted: string[] = states[timeline.case ?? 'active'];
      const counted = currentPasses(school, callerOf(context)).filter(pass =>
        wanted.includes(stateOf(pass)),
      );
      // Starts from the types rather than the passes, so a type without passes is listed with a
      // count of 0.
      return {
        hallPassTypeCount: types.map(hallPassType => ({
          hallPassType,
          count: counted.filter(({ typeId }) => typeId === hallPassType.id).length,
        })),
      };
    },

    checkHallPassValidity: (request, context) => ({
      errors: checkPasses(school, callerOf(context), request),
    }),

    // One request can succeed in part. If two students are named and a rule stops the second, the
    // answer holds one id and one error.
    createHallPass(request, context) {
      const { created, errors } = issuePasses(school, callerOf(context), request);
      return {
        errors,
        hallPassIds: created.map(({ id }) => id),
        hallPasses: created.map(pass => withType(school, callerOf(context), pass)),
      };
    },

    approveHallPass({ hallPassId, noteToRequester }, context) {
      const { pass, caller } = find(hallPassId, context);
      ensure(mayAnswer(pass, caller));
      // An approval that comes twice, or after the request has lapsed, stops here instead of
      // starting the pass again.
      expectState(pass, PENDING_APPROVAL);
      approvePass(school, pass, caller, noteToRequester);
      return {};
    },

    cancelHallPass({ hallPassId, noteToRequester, denying }, context) {
      const { pass, caller } = find(hallPassId, context);
      if (denying) {
        // Being asked isn't enough to deny a request; the caller must also be staff.
        ensure(isPassStaff(school, caller) && mayAnswer(pass, caller));
        expectState(pass, PENDING_APPROVAL);
        denyPass(school, pass, caller, noteToRequester);
        return {};
      }
      // A granted pass may be cancelled by staff, but an open request only by an administrator of
      // passes. Whoever issued it may cancel it in both cases.
      const mayCancelOthers = pass.approvalDate ? isPassStaff : isPassAdmin;
      ensure(isIssuedBy(pass, caller) || mayCancelOthers(school, caller));
      // A pass that has started can't be cancelled, only ended through `expireHallPass`.
      expectState(pass, PENDING_APPROVAL, SCHEDULED);
      cancelPass(school, pass, caller);
      return {};
    },

    startHallPass({ hallPassId }, context) {
      const { pass } = find(hallPassId, context);
      expectState(pass, SCHEDULED);
      startPass(school, pass);
      return {};
    },

    expireHallPass({ hallPassId, expiredDateTime, endedByHash }, context) {
      const { pass, caller } = find(hallPassId, context);
      const [isStaff, atKiosk] = [isPassStaff(school, caller), isKiosk(school, caller)];
      const { studentCanEnd } = passEndingRules(typeOf(school, pass), key =>
        getSetting(school, key),
      );
      // Staff and kiosks may end a pass whatever the rules say. For students, the type and the
      // settings together decide.
      ensure(isStaff || atKiosk || studentCanEnd);
      expectState(pass, ACTIVE, OVERDUE);
      // Uses the platform's time, because a student must not hide an overrun and a device's clock
      // may be wrong.
      const now = clock.now();
      const sent = isStaff && expiredDateTime ? fromDateTime(expiredDateTime) : now;
      // Keeps the end between the start and now. For a pass begun at 10:00 and ended at 10:12, a
      // sent 10:30 becomes 10:12 and a sent 9:50 becomes 10:00.
      const time = clamp(sent, { start: fromDateTime(pass.startDateTime!), end: now });
      // Only a kiosk may say who ended the pass. If it names nobody known, the kiosk itself is
      // recorded.
      const named = atKiosk ? school.people.get(endedByHash) : undefined;
      endPass(school, pass, named ?? caller, time);
      return {};
    },
  };
});

/**
 * Looks at the state as of now, so a request that lapsed a second ago no longer counts as pending.
 * The error names the actual state.
 */
function expectState(pass: StoredPass, ...states: HallPassStatus[]): void {
  if (states.includes(stateOf(pass))) return;
  throw new ConnectError(`The pass is ${stateOf(pass).toLowerCase()}`, Code.FailedPrecondition);
}

/**
 * If no flag is set, the result is empty, and `getHallPasses` then returns no passes at all.
 */
function wantedStates(request: GetHallPassesRequest): HallPassStatus[] {
  const flags = [
    [ACTIVE, request.includeActive],
    [PENDING_APPROVAL, request.includePending],
    [OVERDUE, request.includeOverdue],
    [SCHEDULED, request.includeScheduled],
    [ENDED, request.includeEnded],
    [DENIED, request.includeDenied],
  ] as const;
  return flags.flatMap(([state, isOn]) => (isOn ? state : []));
}

/**
 * Returns open passes, recently ended ones and today's denied requests. Passes that a rule has
 * refused and those of archived students appear only in reports.
 */
function currentPasses(school: School, caller: Person): StoredPass[] {
  const now = clock.now();
  const showsEnded = getSetting(school, 'PASS_SHOW_RECENTLY_ENDED');
  // With a setting of 10 at 10:30, a pass that ended at 10:22 is still listed, while one that
  // ended at 10:18 is not.
  const endedSince = subMinutes(now, getSetting(school, 'PASS_RECENTLY_ENDED_FILTER'));
  const isVisible = isPassVisibleTo(school, caller);
  return hallPasses(school).passes.filter(pass => {
    if (pass.deniedByError || !isVisible(pass)) return false;
    if (!isMember(school, pass.recipientPersonView!.personHash)) return false;
    // Denied requests are decided here, before the state is worked out. The calendar day counts,
    // not the number of minutes, so they vanish at midnight and the setting for ended passes
    // doesn't affect them.
    if (pass.deniedTime) return isSameDay(fromDateTime(pass.deniedTime), now);
    const { state, end } = passStatusOf(pass, now);
    // Only an ended pass needs its `end` compared; a pass in any other state stays, however old it
    // is.
    return state !== ENDED || (showsEnded && end! >= endedSince);
  });
}
