import { Code, ConnectError } from '@connectrpc/connect';
import { Permission } from '#domain/role/permission.ts';
import type { ConsequenceType, PbisType } from '#generated/pbis';
import { visiblePerson } from '../people/visible-people.ts';
import { matchesRestriction } from '../restriction/matches-restriction.ts';
import { hasPermission } from '../roles/permissions-of.ts';
import type { Person, School } from '../school.ts';
import { getSetting, sorlaSettings } from '../sorla/sorla-settings.ts';
import { ensureValid } from './catalogue.ts';

export const MANAGERS = [Permission.PBIS_TYPE_MANAGE] as const;

/** While the module is off, nothing gives behaviors, such as a check-in or a late pass. */
export const usesBehaviors = (school: School): boolean =>
  sorlaSettings(school).featureToggle.trackingEnabled;

/** Whether the person may give the type by hand. */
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

/** Each of the people once. Throws unless the caller sees them all, so that nothing is half done. */
export function recipientsOf(school: School, caller: Person, hashes: readonly string[]): string[] {
  const isKnown = (hash: string) => visiblePerson(school, caller, hash)?.isArchived === false;
  ensureValid(hashes.every(isKnown), 'There is no such person');
  return [...new Set(hashes)];
}

/** Students read their own records, parents their children's, and staff those of their school. */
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
