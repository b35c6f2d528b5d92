import {
  canEditActivity,
  isFlexTimeAdmin,
  isFlexTimeSelfManager,
} from '#domain/flex-time/flex-time-rights.ts';
import type { FlexTimeActivity } from '#generated/flex_time';
import { ensureValid } from '../behaviors/catalogue.ts';
import { keptBy, listRights } from '../membership-list/list-rights.ts';
import { membershipLists } from '../membership-list/membership-lists.ts';
import { actorOf, requireRight } from '../roles/actor-of.ts';
import type { Person, School } from '../school.ts';
import { flexStore } from './flex-store.ts';
import { activityView, flexActorOf } from './flex-views.ts';

const listsOf = ({ teacherListId, restriction }: FlexTimeActivity) =>
  ({
    FLEX_TIME_TEACHER_LIST: teacherListId,
    FLEX_RESTRICTION_LIST: restriction?.membershipListId ?? 0,
  }) as const;

const usesList = (activity: FlexTimeActivity, listId: number): boolean =>
  Object.values(listsOf(activity)).includes(listId);

/**
 * Throws if the activity uses the lists of another one. Otherwise a teacher could change the lists
 * of a colleague's activity.
 */
export function requireOwnLists(school: School, caller: Person, activity: FlexTimeActivity): void {
  const others = [...flexStore(school).activities.values()].filter(({ id }) => id !== activity.id);
  for (const [type, listId] of Object.entries(listsOf(activity))) {
    if (!listId) continue;
    const list = membershipLists(school).get(listId);
    const isFree = list?.listType === type && !others.some(other => usesList(other, listId));
    ensureValid(isFree, 'An activity needs a list of its own');
    requireRight(listRights(school, caller).mayChange(list));
  }
}

for (const type of ['FLEX_TIME_TEACHER_LIST', 'FLEX_RESTRICTION_LIST'] as const) {
  keptBy(type, (school, caller, list) => {
    const actor = flexActorOf(school, caller);
    const activity = [...flexStore(school).activities.values()].find(one => usesList(one, list.id));
    // The lists of a new activity are created before it is saved.
    return activity
      ? canEditActivity(actor, activityView(school, activity))
      : isFlexTimeSelfManager(actor) && list.creatorHash === caller.hash;
  });
}

/** No-party groups are used for hall passes and flex time. */
keptBy('NO_PARTY', (school, caller) => isFlexTimeAdmin(actorOf(school, caller)));
