import { Code, ConnectError } from '@connectrpc/connect';
import { Permission } from '#domain/role/permission.ts';
import type { ConsequenceType, PbisType } from '#generated/pbis';
import { visiblePerson } from '../people/visible-people.ts';
import { matchesRestriction } from '../restriction/matches-restriction.ts';
import { hasPermission } from '../roles/permissions-of.ts';
import type { Person, School } from '../school.ts';
import { getSetting, sorlaSettings } from '../sorla/sorla-settings.ts';

export const MANAGERS = [Permission.PBIS_TYPE_MANAGE] as const;

/** While the module is off, no behaviors are recorded, not even by a check-in or a late pass. */
export const usesBehaviors = (school: School): boolean =>
  sorlaSettings(school).featureToggle.trackingEnabled;

/** Whether the person may assign the type manually. */
export function mayAssign(school: School, person: Person, type: PbisType | ConsequenceType) {
  const hasRight =
    type.$typeName === 'sorla.pbis.PbisType'
      ? hasPermission(school, person, Permission.PBIS_CREATE)
      : hasPermission(school, person, Permission.CONSEQUENCE_CREATE) &&
        getSetting(school, 'BM_CONSEQUENCE_ENABLE');
  return usesBehaviors(school) && hasRight && matchesRestriction(school, person, type.restriction);
}

export function ensureAssignable(school: School, caller: Person, type: PbisType | ConsequenceType) {
  if (!mayAssign(school, caller, type)) {
    throw new ConnectError('You may not assign this type', Code.PermissionDenied);
  }
  if (!type.active) throw new ConnectError('This type is inactive', Code.FailedPrecondition);
}

/**
 * Throws unless the caller may read the student's records. Students may read their own, parents
 * their children's, and staff those of their school.
 */
export function ensureReadable(school: School, caller: Person, studentHash: string): void {
  const isFamily =
    studentHash === caller.hash ||
    school.people.get(studentHash)?.parentHashes.includes(caller.hash);
  const isStaff = hasPermission(
    school,
    caller,
    Permission.PBIS_VIEW_REPORTS,
    Permission.PBIS_TYPE_MANAGE,
    Permission.USER_LIST_VIEW,
  );
  if (isFamily || (isStaff && visiblePerson(school, caller, studentHash))) return;
  throw new ConnectError('You may not read these records', Code.PermissionDenied);
}
