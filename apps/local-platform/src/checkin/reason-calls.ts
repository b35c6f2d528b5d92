/*
 * Answers the calls that list, read and maintain check-in reasons. Reading needs a signed-in
 * caller, while changes need the permission to manage check-in types. Changes to an existing
 * reason pass through `editableReason`, which turns away reasons that are unknown, deleted or not
 * the school's own, and are then stored by `saveReason` or marked in `deletedIds`. Today's counts
 * are computed per request from the check-ins and are never stored.
 */
import { Code, ConnectError } from '@connectrpc/connect';
import { CheckinRights } from '#domain/checkin/checkin-rules.ts';
import { Permission } from '#domain/role/permission.ts';
import type { CheckinReason } from '#generated/checkin';
import { CheckinManager } from '#generated/services/checkin_manager';
import { admit, callerOf } from '../caller.ts';
import { clock } from '../clock.ts';
import { ensure } from '../hall-pass/pass-rights.ts';
import { visiblePeople } from '../people/visible-people.ts';
import { platformService } from '../platform-service.ts';
import type { Person } from '../school.ts';
import { absenteesOf } from './admission.ts';
import { checkinsOn } from './checkins.ts';
import {
  DEFAULT_REASONS,
  findReason,
  isSchoolReason,
  reasons,
  saveReason,
  schoolReasons,
} from './reasons.ts';

const managers = [Permission.CHECKIN_TYPE_MANAGE] as const;
const access = {
  getSorlaCheckinReasons: 'signed in',
  getSorlaCheckinReason: 'signed in',
  upsertCheckinReason: managers,
  deleteCheckinReason: managers,
  toggleCheckinReasonActive: managers,
  addDefaultCheckinReasonsToSorla: managers,
} as const;

export const reasonCalls = platformService(CheckinManager, access, school => {
  /** The reason of an event or an activity can be changed only through that event or activity. */
  function editableReason(id: number): CheckinReason {
    const reason = findReason(school, id);
    ensure(isSchoolReason(reason));
    return reason;
  }

  // Counts just the people whom this caller may see, so two callers can get different numbers for
  // the same reason. The results are copies, and the stored reasons keep their zero counts.
  function withTodaysCounts(listed: readonly CheckinReason[], caller: Person): CheckinReason[] {
    const [today, people] = [clock.now(), visiblePeople(school, caller)];
    const visible = new Set(people.map(({ hash }) => hash));
    return listed.map(reason => ({
      ...reason,
      totalCheckinCount: checkinsOn(school, today, reason.id).filter(({ personHash }) =>
        visible.has(personHash),
      ).length,
      numberOfAbsentees: reason.showAbsentees
        ? absenteesOf(school, reason, today, people).length
        : 0,
    }));
  }

  return {
    getSorlaCheckinReasons({ getActiveOnly, kioskOnly, includeCounts, offset, limit }, context) {
      // Counts need a right beyond being signed in, and it is checked before anything is computed.
      if (includeCounts) admit(context, CheckinRights.SEE_COUNTS);
      // Filters before it slices, so `offset` and `limit` refer to the filtered list. Offset 10
      // with limit 5 returns entries 10 to 14, while limit 0 returns everything from entry 10.
      const listed = schoolReasons(school)
        .filter(one => (!getActiveOnly || one.active) && (!kioskOnly || one.availableInKiosk))
        .slice(offset, limit ? offset + limit : undefined);
      return {
        checkinReasons: includeCounts ? withTodaysCounts(listed, callerOf(context)) : listed,
      };
    },

    getSorlaCheckinReason: ({ id }) => ({ checkinReason: findReason(school, id) }),

    upsertCheckinReason({ checkinReason: sent }) {
      const name = sent?.name.trim();
      if (!sent || !name) throw new ConnectError('A reason needs a name', Code.InvalidArgument);
      // ID 0 stands for a new reason, for which there is nothing to look up yet.
      if (sent.id) editableReason(sent.id);
      // Clearing the type makes `toStored` fill in the school's own type, so a client can't turn
      // its reason into one of an event or activity.
      return { checkinReason: saveReason(school, { ...sent, name, checkinReasonType: '' }) };
    },

    deleteCheckinReason({ checkinReasonId }) {
      reasons(school).deletedIds.add(editableReason(checkinReasonId).id);
      return {};
    },

    toggleCheckinReasonActive({ checkinReasonId }) {
      const reason = editableReason(checkinReasonId);
      // Passes on the whole reason, because `saveReason` replaces the stored one instead of
      // merging into it.
      saveReason(school, { ...reason, active: !reason.active });
      return {};
    },

    addDefaultCheckinReasonsToSorla({ sorlaHash }) {
      ensure(sorlaHash === school.hash);
      // Names must match exactly. Deleted reasons aren't in this list, so a default reason that
      // was deleted or renamed is added again under a new ID.
      const names = schoolReasons(school).map(({ name }) => name);
      const missing = DEFAULT_REASONS.filter(({ name = '' }) => !names.includes(name));
      for (const reason of missing) saveReason(school, reason);
      return { errorMessage: missing.length ? '' : 'This Sorla already has the default reasons.' };
    },
  };
});
