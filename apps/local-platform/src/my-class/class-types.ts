/*
 * Answers two questions from the records of the school: which types the caller may assign, with
 * their use in the whole school, and how often types were used for one list. The first answer
 * starts from the types, narrows them by modules and rights and then looks up each count. The
 * second checks the right to see the list and then reports whatever the records contain. Both
 * tally the records anew on each request, so no counter has to be kept in step when something is
 * created or archived.
 */
import { CheckinRights } from '#domain/checkin/checkin-rules.ts';
import { Permission } from '#domain/role/permission.ts';
import { ClassTypesService } from '#generated/services/class_types_service';
import { behaviorRecords } from '../behaviors/behavior-records.ts';
import { mayAssign } from '../behaviors/behavior-rights.ts';
import { behaviorTypes, consequenceTypes } from '../behaviors/behavior-types.ts';
import { callerOf } from '../caller.ts';
import { checkins } from '../checkin/checkins.ts';
import { schoolReasons } from '../checkin/reasons.ts';
import { hallPasses } from '../hall-pass/hall-passes.ts';
import { mayAssignType, mayCreatePasses } from '../hall-pass/pass-rights.ts';
import { allPasses } from '../hall-pass/reported-passes.ts';
import { allowed, listRights } from '../membership-list/list-rights.ts';
import { platformService } from '../platform-service.ts';
import { hasPermission } from '../roles/permissions-of.ts';
import type { Person, School } from '../school.ts';
import { getSetting, sorlaSettings } from '../sorla/sorla-settings.ts';
import { userLists } from '../user-lists/user-lists.ts';

/**
 * This permission is needed but isn't enough: the methods still check the rights for each type, or
 * for the list.
 */
const access = {
  getClassTypes: [Permission.TEACHER_TOOLS],
  getListTypeCounts: [Permission.TEACHER_TOOLS],
} as const;

/** The types that teachers can assign in a class, and how often each was assigned. */
export const classTypes = platformService(ClassTypesService, access, school => ({
  // The types depend on the caller, but the counts include what everybody assigned. A type without
  // records is still offered, with a count of 0.
  getClassTypes(_request, context) {
    const types = assignableTypes(school, callerOf(context));
    const uses = usesOf(school);
    return {
      hallpassTypeCounts: withCounts(types.hallPasses, uses.hallPasses),
      consequenceTypeCounts: withCounts(types.consequences, uses.consequences),
      pbisTypeCounts: withCounts(types.behaviors, uses.behaviors),
      checkinReasonTypeCounts: withCounts(types.checkins, uses.checkins),
    };
  },

  getListTypeCounts({ listId }, context) {
    const list = userLists(school).find(({ id }) => id === listId);
    // The check has to come before the counting, because `usesOf` compares list IDs and knows
    // nothing about the caller.
    allowed(list, listRights(school, callerOf(context)).maySeeUserList);
    const uses = usesOf(school, listId);
    // Unlike above, the types aren't filtered here, so the counts can include types that are
    // inactive or that the caller may not assign.
    return {
      hallpassCounts: toCounts(uses.hallPasses),
      consequenceCounts: toCounts(uses.consequences),
      pbisCounts: toCounts(uses.behaviors),
      checkinReasonCounts: toCounts(uses.checkins),
    };
  },
}));

/** The client doesn't filter the types by rights or modules, so do that here. */
function assignableTypes(school: School, caller: Person) {
  const { hallPassEnabled, trackingEnabled, checkinEnabled } = sorlaSettings(school).featureToggle;
  // These conditions are the same for all types of a kind. If one fails, that kind becomes an
  // empty list and the request still succeeds.
  const givesPasses =
    hallPassEnabled &&
    getSetting(school, 'PASS_HALLPASS_ENABLE') &&
    mayCreatePasses(school, caller);
  const checksIn =
    checkinEnabled && hasPermission(school, caller, ...CheckinRights.CHECK_PEOPLE_IN);
  return {
    hallPasses: hallPasses(school).types.filter(
      type => givesPasses && type.active && mayAssignType(school, caller, type),
    ),
    behaviors: behaviorTypes(school)
      .all()
      .filter(type => trackingEnabled && type.active && mayAssign(school, caller, type)),
    consequences: consequenceTypes(school)
      .all()
      .filter(type => trackingEnabled && type.active && mayAssign(school, caller, type)),
    checkins: schoolReasons(school).filter(({ active }) => checksIn && active),
  };
}

/**
 * From the ID of a type to its number of records. A type without records has no entry. IDs are
 * unique just within one kind, so each kind needs its own map.
 */
type Uses = ReadonlyMap<number, number>;

/**
 * Returns how often each type was assigned, in the whole school or to students who were picked from
 * one list.
 */
function usesOf(school: School, listId?: number) {
  const count = <T extends { readonly listId?: number | undefined }>(
    records: Iterable<T>,
    typeOf: (record: T) => number,
  ): Uses => {
    const uses = new Map<number, number>();
    for (const record of records) {
      // The comparison with `undefined` lets an ID of 0 count as a list too. Records that belong
      // to no list are skipped as soon as a list is asked for.
      if (listId !== undefined && record.listId !== listId) continue;
      // Records of the types 1, 3 and 1 become 1 → 2 and 3 → 1.
      uses.set(typeOf(record), (uses.get(typeOf(record)) ?? 0) + 1);
    }
    return uses;
  };
  const { behaviors, consequences } = behaviorRecords(school);
  return {
    hallPasses: count(
      allPasses(school).filter(({ deniedTime }) => !deniedTime),
      ({ typeId }) => typeId,
    ),
    behaviors: count(behaviors.byId.values(), ({ typeId }) => typeId),
    consequences: count(consequences.byId.values(), ({ typeId }) => typeId),
    checkins: count(checkins(school).byId.values(), ({ reasonId }) => reasonId),
  };
}

/**
 * The order is that in which the types first occur in the records, and no records give an empty
 * array.
 */
const toCounts = (uses: Uses) => [...uses].map(([id, count]) => ({ id, count }));

/** Removes the name of the message, because the result is a message of another type. */
const withCounts = <T extends { readonly $typeName: string; readonly id: number }>(
  types: readonly T[],
  uses: Uses,
) => types.map(({ $typeName, ...type }) => ({ ...type, count: uses.get(type.id) ?? 0 }));
