import { Code, ConnectError } from '@connectrpc/connect';
import { LAST_OWNER_REFUSAL } from '#domain/role-policy/role-policy.ts';
import type { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import { mayWork } from '../region.ts';
import type { School } from '../school.ts';

/** Whether nobody would have the role any more without these people. Inactive people don't count. */
function takesLast(
  wanted: SorlaRoleType,
  schools: readonly School[],
  leaving: readonly string[],
): boolean {
  const holders = schools.flatMap(school =>
    [...school.people.values()].filter(one => one.role === wanted && mayWork(one)),
  );
  return holders.length > 0 && holders.every(({ hash }) => leaving.includes(hash));
}

export const takesLastOwner = (school: School, leaving: readonly string[]): boolean =>
  takesLast('OWNER', [school], leaving);

/** Super administrators serve all schools of a region. */
export const takesLastSuperAdmin = ({ region }: School, leaving: readonly string[]): boolean =>
  takesLast('SUPERADMIN', region.schools, leaving);

/** Fails a call that would leave the school without an owner. */
export function requireRemainingOwner(school: School, leaving: readonly string[]): void {
  if (takesLastOwner(school, leaving))
    throw new ConnectError(LAST_OWNER_REFUSAL, Code.FailedPrecondition);
}
