import { Code, ConnectError } from '@connectrpc/connect';
import { LAST_OWNER_REFUSAL } from '#domain/role-policy/role-policy.ts';
import type { Person, School } from '../school.ts';

const isOwner = (person: Person | undefined) => person?.role === 'OWNER' && !person.isArchived;

/** Whether the school would have no owner any more without these people. */
export const takesLastOwner = ({ people }: School, leaving: readonly string[]): boolean =>
  leaving.some(hash => isOwner(people.get(hash))) &&
  ![...people.values()].some(one => isOwner(one) && !leaving.includes(one.hash));

/** Fails a call that would leave the school without an owner. */
export function requireRemainingOwner(school: School, leaving: readonly string[]): void {
  if (takesLastOwner(school, leaving))
    throw new ConnectError(LAST_OWNER_REFUSAL, Code.FailedPrecondition);
}
