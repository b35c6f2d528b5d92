/*
 * Answers who may create, assign, issue and see hall passes. The small checks combine a person's
 * role permissions with the active membership lists of the school, and the larger ones are built
 * from them. The checks return a boolean and leave the consequence to the caller, who can hand the
 * result to `ensure` to turn a false one into a PermissionDenied error.
 */
import { Code, ConnectError } from '@connectrpc/connect';
import type { MembershipListType } from '#domain/membership-list/membership-list-type.ts';
import { Permission } from '#domain/role/permission.ts';
import type { HallPassType } from '#generated/hall_pass';
import { restrictionRefusals } from '../checkin/admission.ts';
import { clock } from '../clock.ts';
import { membershipLists } from '../membership-list/membership-lists.ts';
import { isVisibleTo } from '../people/visible-people.ts';
import { hasPermission } from '../roles/permissions-of.ts';
import type { Person, School } from '../school.ts';
import type { StoredPass } from './hall-passes.ts';

export function ensure(isAllowed: boolean): void {
  if (!isAllowed) throw new ConnectError('You may not do this', Code.PermissionDenied);
}

export const activeLists = (school: School, type: MembershipListType) =>
  [...membershipLists(school).values()].filter(list => list.listType === type && list.active);

export const isOnList = (school: School, type: MembershipListType, personHash: string): boolean =>
  activeLists(school, type).some(({ members }) => members.includes(personHash));

export const isPassStaff = (school: School, person: Person): boolean =>
  hasPermission(school, person, Permission.HALL_PASS_MANAGE);

export const isPassAdmin = (school: School, person: Person): boolean =>
  hasPermission(school, person, Permission.HALL_PASS_TYPE_MANAGE);

export const isKiosk = (school: School, person: Person): boolean =>
  hasPermission(school, person, Permission.KIOSK_MANAGE);

/**
 * Being on an active NO_GRANT list outweighs the permission, so both conditions are needed.
 */
export const mayCreatePasses = (school: School, person: Person): boolean =>
  hasPermission(school, person, Permission.HALL_PASS_CREATE) &&
  !isOnList(school, 'NO_GRANT', person.hash);

/** Whether the person may create passes for others, and so can be asked to approve one. */
export const canGrantHallPass = (school: School, person: Person): boolean =>
  !person.isArchived && isPassStaff(school, person) && mayCreatePasses(school, person);

/**
 * The restriction of a type limits who may assign it. It doesn't apply to administrators and
 * kiosks.
 */
export function mayAssignType(school: School, person: Person, type: HallPassType): boolean {
  // Has to come first: these callers skip both the self-issue check and the restriction below.
  if (isPassAdmin(school, person) || isKiosk(school, person)) return true;
  const isOffered = type.selfIssue || isPassStaff(school, person);
  // An empty list of refusals means allowed. It is worked out for the current time, so an earlier
  // answer shouldn't be kept.
  return isOffered && !restrictionRefusals(school, type.restriction, clock.now())(person).length;
}

export const isIssuedBy = (pass: StoredPass, { hash }: Person): boolean =>
  pass.creatorHash === hash || pass.authorPersonView?.personHash === hash;

/** Staff and kiosks can see the passes of their school. Everybody else can see only their own. */
export function isPassVisibleTo(school: School, caller: Person): (pass: StoredPass) => boolean {
  const seesOthers = isPassStaff(school, caller) || isKiosk(school, caller);
  // Worked out once per caller, outside the returned predicate, which may then run over many
  // passes.
  const isVisible = isVisibleTo(school, caller);
  return ({ recipientPersonView }) => {
    const student = school.people.get(recipientPersonView!.personHash);
    // A pass whose recipient is no longer among the school's people is hidden from everybody,
    // staff included. One's own passes skip the visibility check.
    return !!student && (student.hash === caller.hash || (seesOthers && isVisible(student)));
  };
}
