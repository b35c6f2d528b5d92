import { Code, ConnectError } from '@connectrpc/connect';
import { mayStillWrite } from '#domain/content/may-still-write.ts';
import { Permission } from '#domain/role/permission.ts';
import { clock } from '../clock.ts';
import { hasGroupRight, isListedFor, standingOf } from '../groups/group-access.ts';
import { deletedGroups, groups } from '../groups/groups.ts';
import type { SchoolActor } from '../roles/actor-of.ts';
import type { School } from '../school.ts';
import { sorlaSettings } from '../sorla/sorla-settings.ts';
import { isDormant } from '../stats/dormant-events.ts';
import { kindOf } from './content-kind.ts';
import { contentStore, occurrencesOf, placementsOf } from './content-store.ts';
import { type Content, type Placement, isInWindow, ownerGroupHashOf } from './placement.ts';

export const isAuthor = ({ person }: SchoolActor, { authorHash }: Content): boolean =>
  authorHash === person.hash;

/**
 * Whether the actor may manage the content as its author. Until it is placed, nobody else is
 * concerned.
 */
export function managesAsAuthor(actor: SchoolActor, content: Content): boolean {
  if (!isAuthor(actor, content)) return false;
  const { school, person } = actor;
  const placed = placementsOf(school, content);
  return (
    !placed.length ||
    placed.some(one => {
      const group = groups(school).get(ownerGroupHashOf(one));
      const isReachable = !group || isListedFor(school, group, person);
      return (
        isReachable && mayStillWrite(actor, content.typeString, group && standingOf(group, person))
      );
    })
  );
}

/** Whether the content comes from a program. Only super administrators can change or delete it. */
export const isInProgram = (school: School, content: Content): boolean =>
  placementsOf(school, content).some(({ owner }) => owner.type === 'program');

export function mayChange(actor: SchoolActor, content: Content): boolean {
  if (isInProgram(actor.school, content)) return actor.has(Permission.SUPERADMIN);
  const { managePermission = Permission.SORLA_CONTENT_UPDATE_OTHERS } = kindOf(content);
  const permissions = [Permission.SORLA_CONTENT_UPDATE_OTHERS, managePermission];
  return managesAsAuthor(actor, content) || permissions.some(one => actor.has(one));
}

/**
 * Whether the actor may see a placement. Every feed, search, load, like, comment, answer and report
 * uses this function.
 */
export function maySee(actor: SchoolActor, placement: Placement): boolean {
  const { content, state } = placement;
  return (
    sorlaSettings(actor.school).featureToggle.communityEnabled &&
    actor.has(Permission.CONTENT_COMMENTS_VIEW) &&
    (state === 'live' || actor.has(Permission.CONTENT_ANY_GET_DELETED)) &&
    (isInWindow(placement, clock.now()) ||
      mayChange(actor, content) ||
      (!!placement.programContextHash && actor.has(Permission.SORLA_PROGRAMS_MANAGE))) &&
    (maySeeOwner(actor, placement) || !!kindOf(content).isOpenTo?.(actor, placement)) &&
    (kindOf(content).isVisibleTo?.(actor, placement) ?? true)
  );
}

function maySeeOwner(actor: SchoolActor, { owner }: Placement): boolean {
  switch (owner.type) {
    case 'sorla':
      return true;
    case 'group': {
      // What was in a deleted group is deleted too, so only moderators see it.
      const group =
        groups(actor.school).get(owner.hash) ?? deletedGroups(actor.school).get(owner.hash);
      return !!group && hasGroupRight(actor, group, 'seeContent');
    }
    case 'program':
      return actor.has(Permission.SORLA_PROGRAMS_MANAGE);
    case 'context': {
      const parent = contentStore(actor.school).placements.get(owner.hash);
      if (!parent) return false;
      return isGap(parent) ? maySeeOwner(actor, parent) : maySee(actor, parent);
    }
  }
}

/** A deleted comment keeps its place and its replies. */
const isGap = ({ content, state }: Placement) =>
  content.typeString === 'comment' && state === 'deleted';

/** Returns the post or challenge to which a comment, reply or response belongs. */
export function rootOf(school: School, placement: Placement): Placement {
  const { owner } = placement;
  const parent = owner.type === 'context' && contentStore(school).placements.get(owner.hash);
  return parent ? rootOf(school, parent) : placement;
}

/**
 * Whether blocked or deleted content can't be published any more, because something newer has
 * replaced it or its group was deleted.
 */
export function isOutdated(school: School, placement: Placement): boolean {
  const { owner } = rootOf(school, placement);
  return (
    (owner.type === 'group' && !groups(school).has(owner.hash)) ||
    !!kindOf(placement.content).isReplaced?.(school, placement)
  );
}

/**
 * Hidden content causes the same error as missing content, so that nobody learns that it exists.
 */
export const noSuchContent = () => new ConnectError('No such content', Code.NotFound);

/**
 * Older links and invitations open a recurring series, which is represented by its first day.
 * Returns other placements unchanged.
 */
function firstDayOf(school: School, placement: Placement): Placement {
  const days = occurrencesOf(school, placement);
  return days.find(({ state }) => state === 'live') ?? days[0] ?? placement;
}

/**
 * Returns what people see when they open a placement. Only moderators see a series itself, while it
 * is blocked or deleted.
 */
export const openedPlacement = (actor: SchoolActor, placement: Placement): Placement =>
  placement.state !== 'live' && maySee(actor, placement)
    ? placement
    : firstDayOf(actor.school, placement);

export function requireVisible(actor: SchoolActor, contextHash: string): Placement {
  const found = contentStore(actor.school).placements.get(contextHash);
  const placement = found && openedPlacement(actor, found);
  if (!placement || !maySee(actor, placement)) throw noSuchContent();
  return placement;
}

/** Like `requireVisible`, but also returns a deleted comment, because people still see its replies. */
export function requireThread(actor: SchoolActor, contextHash: string): Placement {
  const found = contentStore(actor.school).placements.get(contextHash);
  return found && isGap(found) && maySeeOwner(actor, found)
    ? found
    : requireVisible(actor, contextHash);
}

/** Returns nothing for blocked and deleted content, which some people may still see. */
export function findLive(actor: SchoolActor, contextHash: string): Placement | undefined {
  const { school } = actor;
  const found = contentStore(school).placements.get(contextHash);
  const placement = found && firstDayOf(school, found);
  const isLive = placement?.state === 'live' && rootOf(school, placement).state === 'live';
  return isLive && maySee(actor, placement) ? placement : undefined;
}

/** For likes, comments, answers and reports. */
export function requireLive(actor: SchoolActor, contextHash: string): Placement {
  const placement = findLive(actor, contextHash);
  if (!placement) throw noSuchContent();
  return placement;
}

/**
 * Returns the actor in the school to which the context belongs, because super administrators
 * moderate the whole region.
 */
export function actingAt(actor: SchoolActor, contextHash = ''): SchoolActor {
  if (!contextHash || !actor.has(Permission.SUPERADMIN)) return actor;
  const schools = [actor.school, ...actor.school.region.schools.filter(one => !isDormant(one))];
  const school = schools.find(one => contentStore(one).placements.has(contextHash));
  return school ? { ...actor, school } : actor;
}
