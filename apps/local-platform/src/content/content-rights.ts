import { mayComment } from '#domain/content/may-comment.ts';
import { mayPostTypeToGroup, ownersMayPost } from '#domain/group/group-rights.ts';
import { Permission } from '#domain/role/permission.ts';
import type { ContentInfoQuery } from '#generated/content_base';
import { requireGroup, standingOf } from '../groups/group-access.ts';
import { groups } from '../groups/groups.ts';
import { type SchoolActor, requireRight } from '../roles/actor-of.ts';
import { roleSettings } from '../roles/roles.ts';
import { sorlaSettings } from '../sorla/sorla-settings.ts';
import { type ContentKind, kindOf } from './content-kind.ts';
import { contentStore, placementsOf } from './content-store.ts';
import { isAuthor, mayChange, maySee, noSuchContent, openedPlacement, rootOf } from './may-see.ts';
import { type Content, type Owner, type Placement, ownerGroupHashOf } from './placement.ts';

type Query = ContentInfoQuery['query'];

/**
 * Throws unless the actor may place content of this kind somewhere, for example in their own group.
 */
export function requireAuthoring(actor: SchoolActor, kind: ContentKind): void {
  const { createPermission, groupCreatePermission } = kind;
  const permissions = [createPermission, groupCreatePermission];
  requireRight(
    permissions.some(permission => permission !== undefined && actor.has(permission)) ||
      (groupCreatePermission !== undefined &&
        ownersMayPost(groupCreatePermission) &&
        [...groups(actor.school).values()].some(
          ({ ownerHash }) => ownerHash === actor.person.hash,
        )),
  );
}

/** Throws unless the actor may place the content in the Sorla's feed or in that group. */
export function requirePlacing(actor: SchoolActor, content: Content, owner: Owner): void {
  const { createPermission, groupCreatePermission } = kindOf(content);
  requireRight(sorlaSettings(actor.school).featureToggle.communityEnabled);
  if (owner.type === 'group') {
    const group = standingOf(requireGroup(actor, owner.hash), actor.person);
    requireRight(groupCreatePermission !== undefined);
    requireRight(mayPostTypeToGroup(actor, group, groupCreatePermission));
  } else {
    requireRight(createPermission !== undefined && actor.has(createPermission));
    requireRight(actor.has(Permission.SORLA_CONTENT_MAIN_FEED));
  }
}

function placementsIn({ school }: SchoolActor, { case: kind, value = '' }: Query): Placement[] {
  const { contents, placements } = contentStore(school);
  const found = kind === 'contentHash' ? contents.get(value) : placements.get(value);
  if (!found) return [];
  return 'content' in found ? [found] : placementsOf(school, found);
}

/** A content may have several placements. Prefers a live one. */
function firstVisible(actor: SchoolActor, placements: Placement[]): Placement | undefined {
  const visible = placements.filter(one => maySee(actor, one));
  return visible.find(({ state }) => state === 'live') ?? visible[0];
}

/** Returns the placement in a query. */
export const findPlacement = (actor: SchoolActor, query: Query): Placement | undefined =>
  firstVisible(actor, placementsIn(actor, query));

/**
 * Whether the actor has written blocked content. They don't see it in any feed, but among their own
 * content, where they correct it in its place or take it back.
 */
export const isOwnBlocked = (actor: SchoolActor, { state, content }: Placement): boolean =>
  state === 'blocked' && isAuthor(actor, content);

/** Returns the placement in a query, also for the author of blocked content. */
export const findOwnOrVisible = (actor: SchoolActor, query: Query): Placement | undefined =>
  findPlacement(actor, query) ?? placementsIn(actor, query).find(one => isOwnBlocked(actor, one));

/** Returns what people see who open the placement in a query. */
export const findOpened = (actor: SchoolActor, query: Query): Placement | undefined =>
  firstVisible(
    actor,
    placementsIn(actor, query).map(one => openedPlacement(actor, one)),
  );

/**
 * Returns content that the actor may edit. Throws if there is none, or if it is of another kind
 * than the given one.
 */
export function requireEditable<Data = unknown>(
  actor: SchoolActor,
  query: Query | string,
  kind?: ContentKind<Data>,
): Content<Data> {
  const { contents, placements } = contentStore(actor.school);
  const wanted =
    typeof query === 'string' ? ({ case: 'contentHash', value: query } as const) : query;
  const content =
    wanted.case === 'contentHash'
      ? contents.get(wanted.value)
      : placements.get(wanted.value ?? '')?.content;
  if (!content || (kind && content.typeString !== kind.typeString)) throw noSuchContent();

  const placed = placementsOf(actor.school, content);
  const isDeleted = placed.length > 0 && placed.every(({ state }) => state === 'deleted');
  const isVisible = isAuthor(actor, content) || placed.some(one => maySee(actor, one));
  if (isDeleted || !isVisible) throw noSuchContent();
  requireRight(mayChange(actor, content));
  return content as Content<Data>;
}

/** Replies have the same commenting roles as the content at the start of their thread. */
export function mayCommentOn(actor: SchoolActor, placement: Placement): boolean {
  const root = rootOf(actor.school, placement);
  if (kindOf(root.content).takesComments?.(root.content.data) === false) return false;
  const group = groups(actor.school).get(ownerGroupHashOf(root));
  return mayComment(actor, {
    contentRoles: root.content.commentingRoles,
    group: group && standingOf(group, actor.person),
    sorlaRoles: Object.entries(roleSettings(actor.school))
      .filter(([, { commentPermittable }]) => commentPermittable)
      .map(([role]) => role),
  });
}
