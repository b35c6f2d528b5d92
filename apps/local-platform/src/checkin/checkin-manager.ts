import { Code, ConnectError } from '@connectrpc/connect';
import { CheckinReasonType, CheckinRights } from '#domain/checkin';
import { RESTRICTION_ERROR_MESSAGES, type RestrictionCode } from '#domain/restriction';
import { Permission } from '#domain/role';
import { CheckinManager } from '#generated/services/checkin_manager';
import { callerOf } from '../caller.ts';
import { ensure, isKiosk } from '../hall-pass/pass-rights.ts';
import { displayNameOf } from '../people/person-view.ts';
import { visiblePerson } from '../people/visible-people.ts';
import { platformService } from '../platform-service.ts';
import type { Person } from '../school.ts';
import { getSetting } from '../sorla/sorla-settings.ts';
import { checkIn, checkOut } from './check-in.ts';
import { rulesOf } from './reason-rules.ts';
import { findReason } from './reasons.ts';

const access = {
  checkin: [...CheckinRights.CHECK_PEOPLE_IN, Permission.KIOSK_MANAGE],
  checkout: CheckinRights.CHECK_PEOPLE_IN,
  selfCheckIn: [Permission.SELF_CHECKIN],
  selfCheckOut: [Permission.SELF_CHECKIN],
} as const;

const NOT_FOR_SELF = { errorMessage: 'You cannot check yourself in or out for this reason.' };

const messageOf = (code: RestrictionCode) => RESTRICTION_ERROR_MESSAGES[code]!.message;
const toSelfReply = (refusals: RestrictionCode[]) => ({
  errorMessage: refusals.map(messageOf).join(' '),
});

/** Checking people in and out: by staff, at a kiosk, or by themselves. */
export const checkinManager = platformService(CheckinManager, access, school => {
  /** An unknown person fails the call before anybody is checked in. */
  function forEach(caller: Person, hashes: string[], act: (person: Person) => RestrictionCode[]) {
    const people = [...new Set(hashes)].map(hash => {
      const person = visiblePerson(school, caller, hash);
      if (person && !person.isArchived) return person;
      throw new ConnectError('There is no such person', Code.NotFound);
    });
    const results = people.map(person => ({ person, refusals: act(person) }));
    return {
      successPeopleHashes: results.flatMap(one => (one.refusals.length ? [] : one.person.hash)),
      error: results.flatMap(({ person, refusals }) =>
        refusals.map(code => ({
          code,
          personHash: person.hash,
          personName: displayNameOf(person),
          message: messageOf(code),
        })),
      ),
    };
  }

  return {
    checkin({ checkinReasonId, peopleHashes, bypassMultiCheck, note, meta }, context) {
      const by = callerOf(context);
      const reason = findReason(school, checkinReasonId);
      const { isTardy = false, forceCheckIn: force = false } = meta ?? {};
      if (isKiosk(school, by)) {
        const isFlexTime = reason.checkinReasonType === CheckinReasonType.FLEX_TIME;
        const setting = isFlexTime ? 'FTM_KIOSK' : 'CHECKIN_KIOSK';
        ensure(getSetting(school, setting) && reason.availableInKiosk);
        ensure(!force && !bypassMultiCheck);
      }
      return forEach(by, peopleHashes, person =>
        checkIn(school, { reason, person, by, note, isTardy, force, bypassMultiCheck }),
      );
    },

    checkout({ checkinReasonId, peopleHashes, note }, context) {
      const by = callerOf(context);
      const reason = findReason(school, checkinReasonId);
      return forEach(by, peopleHashes, person => checkOut(school, { reason, person, by, note }));
    },

    selfCheckIn({ checkinReasonId, flexTimeActivityId, note }, context) {
      const person = callerOf(context);
      const reasonId = flexTimeActivityId
        ? rulesOf({ checkinReasonType: CheckinReasonType.FLEX_TIME })?.scannedReasonId?.(
            school,
            flexTimeActivityId,
          )
        : checkinReasonId;
      if (!reasonId) return { errorMessage: 'This activity does not take place today.' };
      const reason = findReason(school, reasonId);
      if (!reason.selfCheckIn) return NOT_FOR_SELF;
      return toSelfReply(checkIn(school, { reason, person, by: person, note }));
    },

    selfCheckOut({ checkinReasonId, note }, context) {
      const person = callerOf(context);
      const reason = findReason(school, checkinReasonId);
      if (!reason.selfCheckIn) return NOT_FOR_SELF;
      return toSelfReply(checkOut(school, { reason, person, by: person, note }));
    },
  };
});
