import { dateRecordToEndOfDay } from '../date/proto-date-converters.ts';
import type { Actor } from '../role/actor.ts';
import { Permission } from '../role/permission.ts';

type Day = Parameters<typeof dateRecordToEndOfDay>[0];

/** A challenge stays open until 23:59 of its due day. Without one it stays open. */
export const isChallengeOpen = (dueDate: Day | undefined, now = new Date()): boolean =>
  !dueDate || dateRecordToEndOfDay(dueDate) >= now;

/** With an empty list of roles, everybody who may complete challenges can answer. */
export const mayAnswerChallenge = (actor: Actor, allowedRoles: readonly string[]): boolean =>
  actor.has(Permission.CHALLENGE_COMPLETE) &&
  (!allowedRoles.length || allowedRoles.includes(actor.role ?? ''));

/**
 * Whether the actor may edit the challenge, invite people, see the invitations and approve
 * responses.
 */
export const mayManageChallenge = (actor: Actor, isAuthor: boolean): boolean =>
  isAuthor || actor.has(Permission.CONTENT_CHALLENGE_MANAGE);
