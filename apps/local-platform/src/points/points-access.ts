import { Code, ConnectError, type HandlerContext } from '@connectrpc/connect';
import { MAX_POINT_AMOUNT, isPointAmount } from '#domain/points/point-amount.ts';
import { Permission } from '#domain/role/permission.ts';
import { admit, callerOf } from '../caller.ts';
import { visiblePerson } from '../people/visible-people.ts';
import type { Person, School } from '../school.ts';

export function findVisible(school: School, context: HandlerContext, hash: string): Person {
  const person = visiblePerson(school, callerOf(context), hash);
  if (!person) throw new ConnectError('There is no such person', Code.NotFound);
  return person;
}

/**
 * Returns the person whose points are requested: the caller, or somebody else if the caller has the
 * permission.
 */
export function findPointsOwner(
  school: School,
  context: HandlerContext,
  hash: string,
  ...alsoAllowed: Permission[]
): Person {
  if (!hash || hash === callerOf(context).hash) return callerOf(context);
  admit(context, [Permission.VIEW_PROFILE, ...alsoAllowed]);
  return findVisible(school, context, hash);
}

export function checkAmount(points: number): void {
  if (isPointAmount(points)) return;
  throw new ConnectError(`Points go from 1 to ${MAX_POINT_AMOUNT}`, Code.InvalidArgument);
}

/**
 * Deletes all of the records. Deletes none if one of them belongs to a person whom the caller may
 * not see.
 */
export function archiveRecords(
  school: School,
  context: HandlerContext,
  records: Map<number, { readonly personHash?: string | undefined }>,
  ids: readonly number[],
) {
  for (const id of ids) {
    const hash = records.get(id)?.personHash;
    if (hash) findVisible(school, context, hash);
  }
  for (const id of ids) records.delete(id);
  return {};
}
