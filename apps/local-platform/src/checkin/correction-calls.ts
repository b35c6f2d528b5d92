/*
 * Corrects or deletes past check-ins and carries the change over to what followed from them:
 * points, automations, counters and dated records. An update first runs all its checks, then
 * changes the stored record in place, and only then adjusts the dependents, since these read the
 * new reason and time from the record. The dependents are found through the value that `sourceOf`
 * derives from the record. Archiving removes the record first and then revokes its effects.
 */
import { Code, ConnectError } from '@connectrpc/connect';
import { isSameSecond } from 'date-fns/isSameSecond';
import { checkinTimeError } from '#domain/checkin/checkin-rules.ts';
import { fromDateTime } from '#domain/date/proto-date-converters.ts';
import { Permission } from '#domain/role/permission.ts';
import { CheckinManager } from '#generated/services/checkin_manager';
import { lowerCounters } from '../behaviors/automations.ts';
import { behaviorTypes } from '../behaviors/behavior-types.ts';
import { redateRecords } from '../behaviors/follow-sources.ts';
import { recount } from '../behaviors/record-behavior.ts';
import { callerOf } from '../caller.ts';
import { clock } from '../clock.ts';
import { ensure } from '../hall-pass/pass-rights.ts';
import { visiblePerson } from '../people/visible-people.ts';
import { platformService } from '../platform-service.ts';
import { redate, replaceAward, revoke } from '../points/ledger.ts';
import { currentClass } from '../schedules/sections.ts';
import type { Person } from '../school.ts';
import { takenBack } from '../taken-back.ts';
import { awardCheckinPoints, runAutomations, sourceOf, triggerOf } from './check-in.ts';
import { editableCheckin, reasonOf } from './checkin-view.ts';
import { checkins } from './checkins.ts';
import { findReason, isSchoolReason } from './reasons.ts';

const access = {
  updateCheckin: [Permission.CHECKIN_TYPE_MANAGE],
  archiveCheckin: [Permission.CHECKIN_TYPE_MANAGE],
} as const;

/** Changes to past check-ins. Their points are updated as well. */
export const correctionCalls = platformService(CheckinManager, access, school => {
  const { byId } = checkins(school);

  // A check-in of a person whom the caller can't see gives the same error as an unknown ID, so the
  // answer doesn't reveal that it exists.
  function find(id: number, caller: Person) {
    const record = byId.get(id);
    if (record && visiblePerson(school, caller, record.personHash)) return record;
    throw new ConnectError('There is no such check in', Code.NotFound);
  }

  return {
    updateCheckin({ checkin: editable }, context) {
      const { id = 0, reasonId = 0, checkinTime } = editable?.checkin ?? {};
      const record = find(id, callerOf(context));
      const time = checkinTime ? fromDateTime(checkinTime) : record.time;
      const timeError = checkinTimeError(time, clock.now(), record.checkout?.time);
      if (timeError) throw new ConnectError(timeError, Code.InvalidArgument);
      // An unchanged reason isn't looked up, so the time of a check-in can be corrected even if
      // its reason has been deleted since. `findReason` would throw for it.
      const newReason = reasonId === record.reasonId ? undefined : findReason(school, reasonId);
      ensure(!newReason || isSchoolReason(newReason));
      // Must be read before `Object.assign` overwrites the time, because `recount` needs the old
      // one too.
      const { time: movedFrom } = record;
      // Differences within the same second don't count as a move: 10:15:20.400 and 10:15:20.000
      // leave class, points and counters where they are.
      const isMoved = !isSameSecond(time, movedFrom);
      if (isMoved) record.currentClass = currentClass(school, record.personHash, time);
      Object.assign(record, { reasonId, time, manuallyUpdatedAt: clock.now() });
      if (newReason) {
        const source = sourceOf(record);
        const { behaviorId: behaviorType, hallPassId } = newReason;
        // A pass type set on the reason wins. If it is 0, the one of the reason's behavior type is
        // used, if there is one.
        const passType = hallPassId || behaviorTypes(school).find(behaviorType)?.hallPassTypeId;
        const correction = { source, behaviorType, passType };
        // Announced before the new reason awards points and runs its automations, so that the
        // effects of the old reason are dealt with first.
        takenBack.emit(school, { sources: new Set([source]), correction });
        awardCheckinPoints(school, record, newReason, replaceAward);
        runAutomations(school, record, newReason, { isCorrection: true });
      }
      // Comes after the change of reason, so the trigger is built from the new reason and the new
      // time.
      if (isMoved) {
        redate(school, sourceOf(record), time);
        redateRecords(school, sourceOf(record), time);
        recount(school, record, { ...triggerOf(record, reasonOf(school, record)), movedFrom });
      }
      return { checkin: editableCheckin(school, record) };
    },

    /**
     * No call reads archived check-ins, so archiving deletes them. Those that a colleague has archived
     * before are gone already.
     */
    archiveCheckin({ ids }, context) {
      // IDs that are gone are dropped first, because `find` would throw for them. All lookups
      // finish before the first deletion, so one check-in that the caller can't see rejects the
      // request with nothing deleted.
      const remaining = ids.filter(id => byId.has(id)).map(id => find(id, callerOf(context)));
      // `delete` returns true once per ID. If the request contains [5, 5], the second 5 is
      // filtered out and its counters are lowered a single time.
      const archived = remaining.filter(({ id }) => byId.delete(id));
      for (const record of archived) {
        lowerCounters(record.countedBy);
        revoke(school, sourceOf(record));
      }
      takenBack.emit(school, { sources: new Set(archived.map(sourceOf)) });
      return {};
    },
  };
});
