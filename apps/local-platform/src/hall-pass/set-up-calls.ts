/*
 * Serves the calls with which a school manages its pass types and blackout schedules. The calls
 * work directly on the arrays that `hallPasses` holds for the school, so a change is visible to
 * the next call at once. Updates are checked first and then go through `save`, while deletions
 * find their record with `indexOf`. `access` sets who may make each call.
 */
import { Code, ConnectError } from '@connectrpc/connect';
import { toMembershipListProto } from '#domain/membership-list/membership-list-record.ts';
import { Permission } from '#domain/role/permission.ts';
import type { HallPassType } from '#generated/hall_pass';
import { HallPassManager } from '#generated/services/hall_pass_manager';
import { callerOf } from '../caller.ts';
import { membershipLists, presentMembers } from '../membership-list/membership-lists.ts';
import { platformService } from '../platform-service.ts';
import { hallPasses } from './hall-passes.ts';
import { findType } from './issue-passes.ts';
import { mayAssignType } from './pass-rights.ts';

const admins = [Permission.HALL_PASS_TYPE_MANAGE] as const;
const access = {
  getSorlaHallPassTypes: 'signed in',
  getSorlaHallPassType: admins,
  updateHallPassType: admins,
  deleteHallPassType: admins,
  getHallPassBlackOutWindows: [
    ...admins,
    Permission.HALL_PASS_MANAGE,
    Permission.HALL_PASS_VIEW_REPORTS,
  ],
  updateHallPassBlackOutWindow: admins,
  deleteHallPassBlackOutWindow: admins,
} as const;

/**
 * Accepts 00:00:00 to 23:59:59 and refuses 9:00:00. The fixed width lets plain string comparison
 * follow the order of time.
 */
const TIME_OF_DAY = /^([01]\d|2[0-3])(:[0-5]\d){2}$/;

/** The calls for pass types and blackout schedules. */
export const setUpCalls = platformService(HallPassManager, access, school => {
  const { types, deletedTypes, blackouts, newId } = hallPasses(school);

  // Throws instead of returning -1, because `splice` would take -1 as the last record and delete
  // the wrong one.
  function indexOf(records: readonly { readonly id: number }[], id: number): number {
    const index = records.findIndex(record => record.id === id);
    if (index < 0) throw new ConnectError('There is no such record', Code.NotFound);
    return index;
  }

  /** Replaces the record, or adds it if it has no ID. */
  function save<T extends { readonly id: number }>(records: T[], record: T): T {
    // An ID of 0 counts as none and gets a new one. The school's own ID replaces whatever was
    // sent.
    const saved = { ...record, id: record.id || newId(), sorlaId: school.id };
    // An unknown ID throws here, before anything is written. For a new record the index is the
    // length, which appends it.
    records[record.id ? indexOf(records, record.id) : records.length] = saved;
    return saved;
  }

  // Looks the list up on each call, so the count follows the present members. The members
  // themselves are left out of the reply.
  function withList({ membershipList, ...type }: HallPassType) {
    const { $typeName, ...fields } = type;
    const list = membershipLists(school).get(type.membershipListId);
    const summary = list && {
      ...list,
      members: [],
      memberCount: presentMembers(school, list).length,
    };
    return { ...fields, ...(summary && { membershipList: toMembershipListProto(summary) }) };
  }

  return {
    getSorlaHallPassTypes: ({ getActiveOnly, getPermittedOnly, getKioskPassesOnly }, context) => ({
      hallPassType: types.filter(
        type =>
          (!getActiveOnly || type.active) &&
          (!getKioskPassesOnly || type.availableInKiosk) &&
          (!getPermittedOnly || mayAssignType(school, callerOf(context), type)),
      ),
    }),

    getSorlaHallPassType: ({ hallPassTypeId }) => ({
      hallPassType: withList(findType(school, hallPassTypeId)),
    }),

    /** A missing restriction leaves the stored one unchanged, and an empty one removes it. */
    updateHallPassType({ hallPassType: sent }) {
      if (!sent?.name.trim()) throw new ConnectError('A type needs a name', Code.InvalidArgument);
      // The list that came along is dropped, so the type is stored with the ID of its list and not
      // with a copy.
      const { membershipList, ...type } = sent;
      // Has to happen before `save`, which overwrites the stored type and its restriction.
      const restriction = type.restriction ?? types.find(({ id }) => id === type.id)?.restriction;
      const saved = save(types, { ...type, ...(restriction && { restriction }) });
      return { hallPassType: withList(saved) };
    },

    deleteHallPassType({ typeId }) {
      // The type moves to `deletedTypes`. An unknown ID throws before either array changes.
      deletedTypes.push(...types.splice(indexOf(types, typeId), 1));
      return {};
    },

    getHallPassBlackOutWindows: () => ({ hallPassBlackOutWindows: blackouts }),

    updateHallPassBlackOutWindow({ blackOutWindowInfo: sent }) {
      // A schedule without slots passes, as `every` is true for an empty array. A slot across
      // midnight, such as 22:00:00 to 06:00:00, is refused.
      const isValid = sent?.hallPassBlackOutSchedule.every(
        ({ startTime, endTime }) =>
          TIME_OF_DAY.test(startTime) && TIME_OF_DAY.test(endTime) && startTime < endTime,
      );
      if (!sent || !isValid)
        throw new ConnectError('A time slot is not valid', Code.InvalidArgument);
      return { blackOutWindowInfo: save(blackouts, sent) };
    },

    deleteHallPassBlackOutWindow({ blackOutWindowId }) {
      blackouts.splice(indexOf(blackouts, blackOutWindowId), 1);
      return {};
    },
  };
});
