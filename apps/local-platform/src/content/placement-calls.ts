/*
 * Places, reschedules and unpins content in the feeds of the Sorla and of groups, and sets who may
 * comment on it. One factory builds the three placement calls, and both services at the end use
 * it; the Sorla's service adds the call for commenting roles. Each placement call checks the
 * person's rights first, then finds or checks the placement, and only then hands the new dates to
 * the content store. All dates that a request sets go through one function, which drops unchanged
 * ones and checks the permission for the rest.
 */
import type { HandlerContext } from '@connectrpc/connect';
import { fromDateTime } from '#domain/date/proto-date-converters.ts';
import { Permission } from '#domain/role/permission.ts';
import type { SorlaAddContent, SorlaMoveContent } from '#generated/content_placement';
import { SorlaContent } from '#generated/services/sorla_content';
import { SorlaGroupContent } from '#generated/services/sorla_group_content';
import { callerOf } from '../caller.ts';
import { clock } from '../clock.ts';
import { platformService } from '../platform-service.ts';
import { type SchoolActor, actorOf, requireRight } from '../roles/actor-of.ts';
import type { School } from '../school.ts';
import { requireEditable, requirePlacing } from './content-rights.ts';
import {
  contentChanged,
  contentStore,
  move,
  place,
  placementIn,
  verdictOn,
} from './content-store.ts';
import { noSuchContent, requireLive } from './may-see.ts';
import {
  type Owner,
  type Placement,
  type Schedule,
  isInFeed,
  ownerGroupHashOf,
} from './placement.ts';

/**
 * The requests for groups have the same fields as those for the Sorla, and also the group's hash.
 */
type Request<T> = Omit<T, '$typeName'> & { readonly sorlaGroupHash?: string };

/**
 * Each row holds the field of the request, the key in the schedule and the permission for changing
 * that date. The literal types let both the request and the schedule be indexed without casts.
 */
const DATES = [
  ['contentStartDateTime', 'publishAt', Permission.CONTENT_PUBLISH_DATES_SET],
  ['contentEndDateTime', 'unpublishAt', Permission.CONTENT_PUBLISH_DATES_SET],
  ['contentPinEndDateTime', 'pinEnd', Permission.SORLA_CONTENT_PIN],
] as const;

/** Messages have no milliseconds, so a date that is returned unchanged can differ by them. */
const toSeconds = (time: Date | undefined) => time && Math.floor(time.getTime() / 1000);

/** Returns the changed dates. Each of them needs its own permission. */
function changedDates(
  actor: SchoolActor,
  request: Omit<Request<SorlaMoveContent>, 'contentContextHash'>,
  before: Partial<Schedule>,
): Partial<Schedule> {
  // Without a publish date, scheduled content is published now, and published content keeps its date.
  const publishAt =
    before.publishAt && new Date(Math.min(clock.now().getTime(), before.publishAt.getTime()));
  // A missing delta leaves its date alone, while a delta without a new date clears it. For
  // publishing, cleared means the earlier of now and the old date: at 12:00, content planned for
  // 15:00 gets 12:00, and content from 9:00 keeps 9:00.
  const changes = DATES.flatMap(([field, key, permission]) => {
    const delta = request[field];
    if (!delta) return [];
    const unset = key === 'publishAt' ? publishAt : undefined;
    const date = delta.newDateTime ? fromDateTime(delta.newDateTime) : unset;
    // Comparing before the permission check lets a person send back dates that they may not
    // change, as long as these are the same to the second.
    if (toSeconds(date) === toSeconds(before[key])) return [];
    requireRight(actor.has(permission));
    return [[key, date] as const];
  });
  return Object.fromEntries(changes);
}

/** The calls for the Sorla and for groups differ only in their permissions. */
function placementCalls(school: School) {
  // Programs and contexts also give an empty group hash, so the hash alone would let their
  // placements pass as ones of the Sorla. The feed check excludes them.
  function checkOwner(placement: Placement, groupHash = ''): Placement {
    if (!isInFeed(placement) || ownerGroupHashOf(placement) !== groupHash) throw noSuchContent();
    return placement;
  }

  return {
    addContent(request: Request<SorlaAddContent>, context: HandlerContext) {
      const actor = actorOf(school, callerOf(context));
      const { sorlaGroupHash: hash } = request;
      // Only a missing hash means the Sorla. An empty one still counts as a group here.
      const owner: Owner = hash === undefined ? { type: 'sorla' } : { type: 'group', hash };
      const content = requireEditable(actor, request.contentHash);
      requirePlacing(actor, content, owner);
      const result = { sorlaGroupHash: hash ?? '' };
      const placed = placementIn(school, content, owner);
      // The page was reloaded while the first call was on its way.
      if (placed)
        return { ...result, contentContextHash: placed.contextHash, ...verdictOn(school, placed) };
      // Wraps the plain dates as deltas so that new placements share the checks for changes. A
      // date that is missing here equals the missing one in the empty schedule and is dropped.
      const deltas = Object.fromEntries(
        DATES.map(([field]) => [field, { newDateTime: request[field] }]),
      );
      const { placement, verdict } = place(school, content, owner, changedDates(actor, deltas, {}));
      return { ...result, contentContextHash: placement.contextHash, ...verdict };
    },

    moveContent(request: Request<SorlaMoveContent>, context: HandlerContext) {
      const actor = actorOf(school, callerOf(context));
      const { contentContextHash, sorlaGroupHash = '' } = request;
      requireEditable(actor, { case: 'contentContextHash', value: contentContextHash });
      // The assertion rests on the check before it, so the lookup must stay below.
      const placement = contentStore(school).placements.get(contentContextHash)!;
      move(school, checkOwner(placement, sorlaGroupHash), changedDates(actor, request, placement));
      return { sorlaGroupHash, contentContextHash };
    },

    unpinContent(request: Request<{ contentContextHash: string }>, context: HandlerContext) {
      const { contentContextHash, sorlaGroupHash } = request;
      requireLive(actorOf(school, callerOf(context)), contentContextHash);
      const placement = contentStore(school).placements.get(contentContextHash)!;
      // The cleared date skips the comparison of dates, so the permission for this call comes from
      // the access table.
      move(school, checkOwner(placement, sorlaGroupHash), { pinEnd: undefined });
      return {};
    },
  };
}

/**
 * Rights to add and move depend on the content and its place, so the methods check them.
 */
const access = {
  addContent: 'signed in',
  moveContent: 'signed in',
  unpinContent: [Permission.SORLA_CONTENT_PIN],
} as const;

export const sorlaGroupContent = platformService(SorlaGroupContent, access, placementCalls);

export const sorlaContent = platformService(
  SorlaContent,
  { ...access, setCommentingRoles: [Permission.CONTENT_MANAGE_COMMENT_SETTINGS] },
  school => ({
    ...placementCalls(school),
    setCommentingRoles({ contentHash, allowedCommentingRoleTypes }, context) {
      const content = requireEditable(actorOf(school, callerOf(context)), contentHash);
      // Repeated roles are dropped and the first of each keeps its position. An empty list returns
      // the content to the roles of its group or the Sorla.
      content.commentingRoles = [...new Set(allowedCommentingRoleTypes)];
      contentChanged.emit(school, content);
      return {};
    },
  }),
);
