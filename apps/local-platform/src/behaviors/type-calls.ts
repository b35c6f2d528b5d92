/*
 * Answers the calls that list, save and delete the behavior types and consequence types of one
 * school. A read picks the types, optionally narrowed by offered, and a view function then adds
 * today's number of records and passes the type through publicType for callers without a MANAGERS
 * permission. A write validates first, then saves, and answers with that same view of the saved
 * type. The access table leaves reading to everybody who is signed in and ties changes to
 * MANAGERS.
 */
import { startOfDay } from 'date-fns/startOfDay';
import { OverdueActionType, requiresCompletion } from '#domain/behavior/consequence-rules.ts';
import { isEmail } from '#domain/email/is-email.ts';
import { isEnumValue } from '#domain/type/enum-value.ts';
import type { ConsequenceType, PbisType } from '#generated/pbis';
import { PbisManager } from '#generated/services/pbis_manager';
import { callerOf } from '../caller.ts';
import { clock } from '../clock.ts';
import { groupBy } from '../lists/group-by.ts';
import { visiblePerson } from '../people/visible-people.ts';
import { platformService } from '../platform-service.ts';
import { hasPermission } from '../roles/permissions-of.ts';
import type { Person } from '../school.ts';
import { behaviorRecords } from './behavior-records.ts';
import { MANAGERS, mayAssign } from './behavior-rights.ts';
import { behaviorTypes, consequenceTypes, defaultBehaviorTypes } from './behavior-types.ts';
import { ensureValid } from './catalogue.ts';
import { publicType } from './record-views.ts';

const access = {
  getType: 'signed in',
  getTypes: 'signed in',
  getConsequenceTypes: 'signed in',
  updateType: MANAGERS,
  deleteType: MANAGERS,
  addDefaultPbisTypes: MANAGERS,
  updateConsequenceType: MANAGERS,
  deleteConsequenceType: MANAGERS,
} as const;

function ensureType<T extends PbisType | ConsequenceType>(type: T | undefined): asserts type is T {
  // A missing type gives undefined and a blank name gives '', so this one check covers both. It
  // has to come first, because the next line reads the type without a test.
  ensureValid(type?.name.trim(), 'A type needs a name');
  // An empty list of addresses passes, since every is true for it.
  ensureValid(type!.adminEmail.every(isEmail), 'An admin e-mail address is not valid');
}

export const typeCalls = platformService(PbisManager, access, school => {
  const behaviors = behaviorTypes(school);
  const consequences = consequenceTypes(school);

  const shownTo = <T extends PbisType | ConsequenceType>(caller: Person, type: T): T =>
    hasPermission(school, caller, ...MANAGERS) ? type : publicType(type);

  /** Counts like the caller's report for today. */
  function countToday(kind: 'behaviors' | 'consequences', caller: Person) {
    // Both sides are compared as the start of a day. With today at 10 May, a record of 9 May fails
    // the first test without a further startOfDay, and one dated 11 May passes it but fails the
    // second.
    const today = startOfDay(clock.now()).getTime();
    const records = [...behaviorRecords(school)[kind].byId.values()].filter(
      ({ issuedAt, studentHash }) =>
        issuedAt.getTime() >= today &&
        startOfDay(issuedAt).getTime() === today &&
        visiblePerson(school, caller, studentHash),
    );
    const byType = groupBy(records, ({ typeId }) => typeId);
    // A type without records today has no group, so it counts 0.
    return (typeId: number) => byType.get(typeId)?.length ?? 0;
  }

  function behaviorViews(caller: Person, types: PbisType[]) {
    // The records are scanned once here, and the returned function only looks up a group for each
    // type.
    const count = countToday('behaviors', caller);
    return types.map(type => ({ ...shownTo(caller, type), dailyBehaviorCount: count(type.id) }));
  }

  function consequenceViews(caller: Person, types: ConsequenceType[]) {
    const count = countToday('consequences', caller);
    return types.map(type => {
      // The action is looked up at each read through its id, so a later change to it shows here.
      // It is a consequence type itself and therefore gets the same reduced view.
      const action = consequences.find(type.overdueActionId);
      return {
        ...shownTo(caller, type),
        dailyConsequenceCount: count(type.id),
        overdueAction: action && shownTo(caller, action),
      };
    });
  }

  // Callers pass "getPermittedOnly && caller", so permittedTo is false when no check of rights was
  // asked for. With activeOnly set, an inactive type drops out even if the person may assign it.
  const offered = <T extends PbisType | ConsequenceType>(
    types: T[],
    activeOnly: boolean,
    permittedTo: Person | false,
  ) =>
    types.filter(
      type =>
        (type.active || !activeOnly) && (!permittedTo || mayAssign(school, permittedTo, type)),
    );

  return {
    getType: ({ id }, context) => ({
      type: behaviorViews(callerOf(context), [behaviors.require(id)])[0],
    }),

    getTypes({ getActiveOnly, getPermittedOnly }, context) {
      const caller = callerOf(context);
      const types = offered(behaviors.all(), getActiveOnly, getPermittedOnly && caller);
      return { types: behaviorViews(caller, types) };
    },

    getConsequenceTypes({ activeOnly, getPermittedOnly }, context) {
      const caller = callerOf(context);
      const types = offered(consequences.all(), activeOnly, getPermittedOnly && caller);
      return { consequenceType: consequenceViews(caller, types) };
    },

    /** A missing restriction leaves the stored one unchanged, and an empty one removes it. */
    updateType({ type }, context) {
      ensureType(type);
      const restriction = type.restriction ?? behaviors.find(type.id)?.restriction;
      // The order matters: sorlaId and restriction come after the spread, so they win over what
      // the client sent.
      const saved = behaviors.save({ ...type, sorlaId: school.id, restriction });
      return { type: behaviorViews(callerOf(context), [saved])[0] };
    },

    updateConsequenceType({ consequenceType: type }, context) {
      ensureType(type);
      // An action id of 0 skips this check, while an id of 7 needs a known overdueActionType.
      ensureValid(
        !type.overdueActionId || isEnumValue(OverdueActionType, type.overdueActionType),
        'An overdue action needs a kind',
      );
      // A due date stays enabled only for a kind that requires completion. The nested action is
      // dropped because the views rebuild it from overdueActionId.
      const saved = consequences.save({
        ...type,
        enableDueDate: type.enableDueDate && requiresCompletion(type.typeId),
        restriction: type.restriction ?? consequences.find(type.id)?.restriction,
        overdueAction: undefined,
      });
      return { consequenceType: consequenceViews(callerOf(context), [saved])[0] };
    },

    deleteType({ id }) {
      behaviors.remove(id);
      return {};
    },

    deleteConsequenceType({ id }) {
      consequences.remove(id);
      return {};
    },

    addDefaultPbisTypes({ sorlaHash }) {
      // A mismatch is answered with a message instead of an error, and nothing is saved.
      if (sorlaHash !== school.hash) return { errorMessage: 'This is not the Sorla you have open' };
      // Names are compared exactly, so a repeated call adds no second copy, but a default that was
      // renamed meanwhile is added again.
      const names = new Set(behaviors.all().map(({ name }) => name));
      for (const type of defaultBehaviorTypes(school.id)) {
        if (!names.has(type.name)) behaviors.save({ ...type, id: 0 });
      }
      return {};
    },
  };
});
