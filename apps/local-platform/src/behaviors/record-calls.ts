/*
 * Answers the calls of the PbisManager service for one school: staff give, correct, complete and
 * delete behaviors and consequences, and records are read back as views. Records live in maps by
 * ID and are changed in place. A handler resolves the caller, finds the records that the caller
 * may see, writes the fields, and only then lets points, counters, stickers and due dates follow.
 * That order matters, because those helpers read the stored record and not the request.
 */
import { Code, ConnectError } from '@connectrpc/connect';
import { isSameSecond } from 'date-fns/isSameSecond';
import { completionTimeOf, requiresCompletion } from '#domain/behavior/consequence-rules.ts';
import { fromDateTime } from '#domain/date/proto-date-converters.ts';
import { Permission } from '#domain/role/permission.ts';
import type { Consequence } from '#generated/pbis';
import { PbisManager } from '#generated/services/pbis_manager';
import { callerOf } from '../caller.ts';
import { clock } from '../clock.ts';
import { presentPeople } from '../people/present-people.ts';
import { mayViewPagesOf, visiblePerson } from '../people/visible-people.ts';
import { platformService } from '../platform-service.ts';
import { redate, replaceAward } from '../points/ledger.ts';
import { requireRight } from '../roles/actor-of.ts';
import type { Person } from '../school.ts';
import { takenBack } from '../taken-back.ts';
import { behaviorRecords, dueDateSet } from './behavior-records.ts';
import { MANAGERS, ensureAssignable, ensureReadable } from './behavior-rights.ts';
import { behaviorTypes, consequenceTypes } from './behavior-types.ts';
import { ensureValid } from './catalogue.ts';
import { changeStickers, withdrawSticker } from './consequence-stickers.ts';
import {
  awardBehaviorPoints,
  moveBehavior,
  recordBehavior,
  recountBehavior,
} from './record-behavior.ts';
import { awardConsequencePoints, recordConsequence } from './record-consequence.ts';
import { behaviorView, consequenceView } from './record-views.ts';
import { removeBehaviors, removeConsequence } from './remove-records.ts';
import {
  type StoredConsequence,
  type StoredRecord,
  isBehavior,
  isReplaced,
  sourceOf,
} from './stored-records.ts';

/**
 * The calls marked 'signed in' check the student themselves: `getBehavior` with `ensureReadable`,
 * `getStudentToolsBehaviors` with `mayViewPagesOf`. The two create calls also check the chosen
 * type with `ensureAssignable`.
 */
const access = {
  createBehavior: [Permission.PBIS_CREATE],
  createConsequences: [Permission.CONSEQUENCE_CREATE],
  getBehavior: 'signed in',
  getStudentToolsBehaviors: 'signed in',
  updateBehavior: MANAGERS,
  updateConsequence: MANAGERS,
  completeConsequence: MANAGERS,
  deleteBehavior: MANAGERS,
  deleteConsequence: MANAGERS,
} as const;

/**
 * A warning is complete as soon as it is given. If it is corrected to a detention, that time doesn't
 * mean that the detention was served.
 */
function completionAfter(stored: StoredConsequence, sent: Consequence, oldKind: number) {
  const completedAt = completionTimeOf(sent);
  // A warning given and completed at 09:00:00.400 comes back as 09:00:00. That is the same second,
  // so after a change to a detention the result is undefined and the detention is open. If the
  // sender enters another time, that time counts.
  const isAutomatic =
    !requiresCompletion(oldKind) &&
    !!completedAt &&
    !!stored.completedAt &&
    isSameSecond(completedAt, stored.completedAt);
  return isAutomatic ? undefined : completedAt;
}

const noSuchRecord = () => new ConnectError('There is no such record', Code.NotFound);

export const recordCalls = platformService(PbisManager, access, school => {
  const { behaviors, consequences } = behaviorRecords(school);

  // A record of a student whom the caller may not see gives the same error as an unknown ID, so
  // the answer doesn't reveal that it exists.
  function find<T extends StoredRecord>(byId: Map<number, T>, caller: Person, id: number): T {
    const record = byId.get(id);
    if (!record || !visiblePerson(school, caller, record.studentHash)) throw noSuchRecord();
    return record;
  }

  /**
   * Returns the chosen records without those that are gone already: a colleague may have been faster, or
   * the answer to the same call was lost.
   */
  const findRemaining = <T extends StoredRecord>(
    byId: Map<number, T>,
    caller: Person,
    { id, ids }: { id: number; ids: number[] },
  ) => [id, ...ids].filter(one => byId.has(one)).map(one => find(byId, caller, one));

  return {
    createBehavior({ typeId, recipientIds, message: note, listId }, context) {
      const caller = callerOf(context);
      ensureAssignable(school, caller, behaviorTypes(school).require(typeId));
      const { people, gone } = presentPeople(school, caller, recipientIds);
      for (const { hash: studentHash } of people) {
        // Without `issuedAt` the behavior gets the current time and can bring a hall pass. Without
        // `announceLater` each student's notices are sent within this call.
        recordBehavior(school, { typeId, studentHash, note, listId, issuedBy: caller.hash });
      }
      return { gonePeopleHashes: gone.map(({ personHash }) => personHash) };
    },

    createConsequences({ consequences: sent, listId }, context) {
      ensureValid(sent, 'The consequence is missing');
      const caller = callerOf(context);
      const type = consequenceTypes(school).require(sent.type);
      ensureAssignable(school, caller, type);
      const given = {
        typeId: type.id,
        issuedBy: caller.hash,
        listId,
        note: sent.notes,
        completeBy: sent.completeBy && fromDateTime(sent.completeBy),
      };
      // `recordConsequence` returns undefined when it records nothing, for example for an inactive
      // type. The empty array then drops that student from the answer.
      return {
        consequence: presentPeople(school, caller, sent.issuedTo)
          .people.flatMap(
            ({ hash }) => recordConsequence(school, { ...given, studentHash: hash }) ?? [],
          )
          .map(created => consequenceView(school, created).consequence),
      };
    },

    getBehavior({ id }, context) {
      const behavior = behaviors.byId.get(id);
      if (!behavior) throw noSuchRecord();
      ensureReadable(school, callerOf(context), behavior.studentHash);
      return { behavior: behaviorView(school, behavior).behavior };
    },

    getStudentToolsBehaviors({ personHash }, context) {
      const caller = callerOf(context);
      const hash = personHash || caller.hash;
      requireRight(mayViewPagesOf(school, caller, hash));
      // Both kinds of record are merged into one list, newest first.
      const own = [...behaviors.byId.values(), ...consequences.byId.values()]
        .filter(({ studentHash }) => studentHash === hash)
        .sort((a, b) => b.issuedAt.getTime() - a.issuedAt.getTime());
      return {
        item: own.map(record => ({
          item: isBehavior(record)
            ? { case: 'behavior', value: behaviorView(school, record).behavior }
            : { case: 'consequence', value: consequenceView(school, record).consequence },
        })),
      };
    },

    updateBehavior({ behavior: editable }, context) {
      const sent = editable?.behavior;
      ensureValid(sent?.createdAt, 'A behavior needs a date');
      const stored = find(behaviors.byId, callerOf(context), sent.id);
      // Undefined means that the type stays. `require` is called only for another type, so
      // correcting a note or a date doesn't depend on it.
      const newType =
        sent.pbisTypeId === stored.typeId
          ? undefined
          : behaviorTypes(school).require(sent.pbisTypeId);
      // The points were copied from the type when the behavior was given. If a type has gone from
      // 5 to 10 points since, a corrected note leaves the 5; only another type brings new points.
      stored.points = newType?.points ?? stored.points;
      stored.typeId = sent.pbisTypeId;
      stored.note = sent.message;
      // The new type must be stored before this, because the recount reads it. The old date must
      // still be there, because `moveBehavior` compares against it and passes it on as
      // `movedFrom`.
      moveBehavior(school, stored, fromDateTime(sent.createdAt));
      stored.manuallyUpdatedAt = clock.now();
      if (newType) {
        const source = sourceOf(stored);
        const correction = { source, passType: newType.hallPassTypeId };
        // `recordBehavior` doesn't run again for a correction, so the event carries the hall pass
        // type of the new type.
        takenBack.emit(school, { sources: new Set([source]), correction });
        // If the date changed too, `moveBehavior` has already recounted, but with `movedFrom`,
        // which adds the record only to groups whose reset had left it out. This second count has
        // no `movedFrom` and adds the other groups of the new type. `countedBy` prevents double
        // counting.
        recountBehavior(school, stored);
        // The replacement award takes its date from the stored record, so this branch needs no
        // `redate`.
        awardBehaviorPoints(school, stored, replaceAward);
      } else {
        redate(school, sourceOf(stored), stored.issuedAt);
      }
      return { behavior: behaviorView(school, stored) };
    },

    /** A missing completion time reactivates the consequence. */
    updateConsequence({ consequence: editable }, context) {
      const sent = editable?.consequence;
      ensureValid(sent?.issuedAt, 'A consequence needs a date');
      const caller = callerOf(context);
      const stored = find(consequences.byId, caller, sent.id);
      const types = consequenceTypes(school);
      const isRetyped = sent.typeId !== stored.typeId;
      // The old kind has to be read before the next line overwrites the type.
      const oldKind = types.recorded(stored.typeId).typeId;
      if (isRetyped) stored.typeId = types.require(sent.typeId).id;
      const isCompletable = requiresCompletion(types.recorded(stored.typeId).typeId);

      const issuedAt = fromDateTime(sent.issuedAt);
      // A type that needs no completion is complete from the moment it is issued, so its
      // completion time follows a corrected issue date.
      const completedAt = isCompletable ? completionAfter(stored, sent, oldKind) : issuedAt;
      const isUnchanged =
        !!completedAt && !!stored.completedAt && isSameSecond(completedAt, stored.completedAt);
      // An overdue consequence that gets another completion time was served after all.
      const wasServed = !!stored.completedAt && (isUnchanged || !isReplaced(stored));
      // A kind that completes by itself was never served by anyone, so it counts as open here.
      const wasOpen = !wasServed || !requiresCompletion(oldKind);
      // Moving the completion of a served detention from 10:00 to 10:30 keeps the person who
      // completed it. The caller is entered only if the consequence was open until now. Without a
      // completion time, or with a type that needs none, nobody is.
      if (!completedAt || wasOpen || !isCompletable) {
        stored.completedBy = completedAt && isCompletable ? caller.hash : undefined;
        stored.completionSource = undefined;
      }
      // What is sent has no milliseconds, and `isReplaced` compares the exact time.
      if (!isUnchanged) stored.completedAt = completedAt;
      stored.note = sent.notes;
      stored.issuedAt = issuedAt;
      stored.completeBy =
        isCompletable && sent.completeBy ? fromDateTime(sent.completeBy) : undefined;
      stored.manuallyUpdatedAt = clock.now();
      if (isRetyped) {
        awardConsequencePoints(school, stored, replaceAward);
        withdrawSticker(school, stored);
        changeStickers(school, stored);
      } else {
        redate(school, sourceOf(stored), issuedAt);
      }
      // This comes last because the listener reads the due date and the completion time. It plans
      // an overdue check only for an open consequence that is due in the future.
      dueDateSet.emit(school, stored);
      return { consequence: consequenceView(school, stored) };
    },

    completeConsequence(request, context) {
      const caller = callerOf(context);
      // An ID sent twice does no harm: the second time, the consequence is already complete and is
      // skipped.
      const remaining = findRemaining(consequences.byId, caller, request);
      if (!remaining.length) throw noSuchRecord();
      for (const consequence of remaining) {
        // A consequence that is already complete keeps its time and the person who completed it.
        if (consequence.completedAt) continue;
        consequence.completedAt = clock.now();
        consequence.completedBy = caller.hash;
        // Only a completion by `completeEarliestConsequence` has a source; this one was made by
        // hand.
        consequence.completionSource = undefined;
      }
      return {};
    },

    deleteBehavior(request, context) {
      // The whole list goes in one call, so that a single `takenBack` event covers all the removed
      // behaviors.
      removeBehaviors(school, findRemaining(behaviors.byId, callerOf(context), request));
      return {};
    },

    deleteConsequence(request, context) {
      // The list is complete before the first deletion, so a record that the caller may not see
      // fails the call while nothing has been deleted. Each removal can reopen the consequence
      // from which the deleted one followed.
      for (const one of findRemaining(consequences.byId, callerOf(context), request)) {
        removeConsequence(school, one);
      }
      return {};
    },
  };
});
