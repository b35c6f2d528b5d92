import { Code, ConnectError } from '@connectrpc/connect';
import { LAST_OWNER_REFUSAL } from '#domain/role-policy/role-policy.ts';
import { mayWorkIn } from '../region.ts';
import type { School } from '../school.ts';

/** Whether the school would have no owner any more without these people. Inactive owners don't count. */
export function takesLastOwner(school: School, leaving: readonly string[]): boolean {
  const owners = [...school.people.values()].filter(
    ({ role, hash }) => role === 'OWNER' && mayWorkIn(school, hash),
  );
  return owners.length > 0 && owners.every(({ hash }) => leaving.includes(hash));
}

/** Fails a call that would leave the school without an owner. */
export function requireRemainingOwner(school: School, leaving: readonly string[]): void {
  if (takesLastOwner(school, leaving))
    throw new ConnectError(LAST_OWNER_REFUSAL, Code.FailedPrecondition);
}
