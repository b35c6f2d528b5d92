import { listRights } from '../membership-list/list-rights.ts';
import type { Person, School } from '../school.ts';
import { userLists } from './user-lists.ts';

/** Whether somebody may see these lists, and so set up a report that filters by them. */
export function maySeeLists(school: School, caller: Person, ids: readonly number[]): boolean {
  const { maySeeUserList } = listRights(school, caller);
  return userLists(school).every(one => !ids.includes(one.id) || maySeeUserList(one));
}

/**
 * Returns the members of the lists by which somebody filters. A private list counts as empty for
 * those who may not see it, because the filter would tell them who is on it. A scheduled report has
 * no caller, and goes on as it was set up.
 */
export function membersOfLists(
  school: School,
  caller: Person | undefined,
  ids: readonly number[],
): ReadonlySet<string> {
  const maySee = caller ? listRights(school, caller).maySeeUserList : () => true;
  const chosen = userLists(school).filter(one => ids.includes(one.id) && maySee(one));
  return new Set(chosen.flatMap(({ memberHashes }) => memberHashes));
}
