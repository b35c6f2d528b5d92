/*
 * Lets staff, kiosks and people themselves check in and out, and turns the refusal codes of
 * checkIn and checkOut into replies. The staff calls first settle through reasonFor whether the
 * caller may use that reason, then run the action for each person through forEach and answer with
 * a list of successes and a list of errors. The self calls act on the caller alone and answer with
 * one error message, which is empty on success. Rights and the module are checked before checkIn
 * or checkOut runs, because those two expect that of their caller.
 */
import type { HandlerContext } from '@connectrpc/connect';
import { CheckinReasonType, CheckinRights } from '#domain/checkin/checkin-rules.ts';
import {
  RESTRICTION_ERROR_MESSAGES,
  type RestrictionCode,
} from '#domain/restriction/restriction-error.ts';
import { Permission } from '#domain/role/permission.ts';
import type { CheckinReason } from '#generated/checkin';
import { CheckinManager } from '#generated/services/checkin_manager';
import { type Access, admit, callerOf } from '../caller.ts';
import { ensure, isKiosk } from '../hall-pass/pass-rights.ts';
import { displayNameOf } from '../people/person-view.ts';
import { presentPeople } from '../people/present-people.ts';
import { platformService } from '../platform-service.ts';
import type { Person } from '../school.ts';
import { getSetting, sorlaSettings } from '../sorla/sorla-settings.ts';
import { checkIn, checkOut, keeperOf } from './check-in.ts';
import { findReason, reasons } from './reasons.ts';

/**
 * Being signed in is only the first gate for three of these calls: who may go on depends on the
 * reason, so the call itself decides once it knows the reason.
 */
const access = {
  checkin: 'signed in',
  checkout: 'signed in',
  selfCheckIn: [Permission.SELF_CHECKIN],
  selfCheckOut: 'signed in',
} as const;

const NOT_FOR_SELF = { errorMessage: 'You cannot check yourself in or out for this reason.' };

/**
 * The `!` requires a message for every code that a check-in can return. A new code without one
 * would fail here, after the action has already run.
 */
const messageOf = (code: RestrictionCode) => RESTRICTION_ERROR_MESSAGES[code]!.message;
/**
 * No refusals join to an empty string, which stands for success. Two refusals become two sentences
 * in one message.
 */
const toSelfReply = (refusals: RestrictionCode[]) => ({
  errorMessage: refusals.map(messageOf).join(' '),
});

/** Checking people in and out: by staff, at a kiosk, or by themselves. */
export const checkinManager = platformService(CheckinManager, access, school => {
  function forEach(caller: Person, hashes: string[], act: (person: Person) => RestrictionCode[]) {
    const { people, gone } = presentPeople(school, caller, hashes);
    // Runs the action exactly once per person and keeps the outcome. Both lists of the reply are
    // read from it, since calling the action again would check people in twice.
    const results = people.map(person => ({ person, refusals: act(person) }));
    // A person refused for both GRADE and NO_ACCESS gives two errors here, and is left out of the
    // successes below.
    const refused = results.flatMap(({ person, refusals }) =>
      refusals.map(code => ({
        code,
        personHash: person.hash,
        personName: displayNameOf(person),
        message: messageOf(code),
      })),
    );
    return {
      successPeopleHashes: results.flatMap(one => (one.refusals.length ? [] : one.person.hash)),
      error: [...refused, ...gone],
    };
  }

  /** Events and flex activities check people in without the module. */
  function requireModule(reason: CheckinReason): void {
    ensure(!!keeperOf(reason) || sorlaSettings(school).featureToggle.checkinEnabled);
  }

  /** A reason that belongs to an event is for those who manage the event. */
  function reasonFor(context: HandlerContext, id: number, permissions: Access): CheckinReason {
    // Reads the map directly, so that with an unknown ID the caller still has to pass admit before
    // findReason deals with it.
    const reason = reasons(school).byId.get(id);
    const keeper = reason && keeperOf(reason);
    // The keeper's answer replaces the permissions passed in; they count only for reasons without
    // a keeper.
    if (keeper) ensure(keeper.mayCheckPeopleIn(school, reason, callerOf(context)));
    else admit(context, permissions);
    const found = findReason(school, id);
    requireModule(found);
    return found;
  }

  return {
    checkin(request, context) {
      const { checkinReasonId, peopleHashes, bypassMultiCheck, guest, note, meta, listId } =
        request;
      const by = callerOf(context);
      const reason = reasonFor(context, checkinReasonId, [
        ...CheckinRights.CHECK_PEOPLE_IN,
        Permission.KIOSK_MANAGE,
      ]);
      const { isTardy = false, forceCheckIn: force = false } = meta ?? {};
      // A kiosk needs both the school's setting and the reason's own flag, unless a keeper owns
      // the reason. The ban on overrides holds in either case.
      if (isKiosk(school, by)) {
        const isOffered = getSetting(school, 'CHECKIN_KIOSK') && reason.availableInKiosk;
        ensure(!!keeperOf(reason) || isOffered);
        ensure(!force && !bypassMultiCheck);
      }
      return forEach(by, peopleHashes, person =>
        checkIn(school, {
          reason,
          person,
          by,
          note,
          isTardy,
          listId,
          force,
          bypassMultiCheck,
          guests: guest,
        }),
      );
    },

    checkout({ checkinReasonId, peopleHashes, guest, note }, context) {
      const by = callerOf(context);
      const reason = reasonFor(context, checkinReasonId, CheckinRights.CHECK_PEOPLE_IN);
      return forEach(by, peopleHashes, person =>
        checkOut(school, { reason, person, by, note, guests: guest }),
      );
    },

    selfCheckIn({ checkinReasonId, flexTimeActivityId, code, bypassCode, note }, context) {
      const person = callerOf(context);
      // The type alone is enough to find the keeper, which is needed before any reason is known.
      const flexTime = keeperOf({ checkinReasonType: CheckinReasonType.FLEX_TIME });
      const reasonId = flexTimeActivityId
        ? flexTime?.scannedReasonId?.(school, flexTimeActivityId)
        : checkinReasonId;
      // Reached when a scanned activity has no reason that counts now, or when no keeper handles
      // flex time.
      if (reasonId === undefined) return { errorMessage: 'This activity is not on today.' };
      const reason = findReason(school, reasonId);
      requireModule(reason);
      if (!reason.selfCheckIn) return NOT_FOR_SELF;
      // Passes neither force nor bypassMultiCheck, so restrictions and the daily limit apply to
      // whoever checks in alone.
      return toSelfReply(checkIn(school, { reason, person, by: person, note, code, bypassCode }));
    },

    selfCheckOut({ checkinReasonId, note }, context) {
      const person = callerOf(context);
      const reason = findReason(school, checkinReasonId);
      // Whoever was let in to an event may leave it without the permission.
      if (!keeperOf(reason)) admit(context, [Permission.SELF_CHECKIN]);
      requireModule(reason);
      // The same flag governs both directions: a reason closed to checking in by oneself is closed
      // to checking out, too.
      if (!reason.selfCheckIn) return NOT_FOR_SELF;
      return toSelfReply(checkOut(school, { reason, person, by: person, note }));
    },
  };
});
