/*
 * Decides which entries a content's menu offers to the current user. The situation is first
 * reduced to a set of yes-or-no facts, drawn from the metadata, the permissions and the report
 * state. Each row of the entry table then tests those facts, and the rows that pass are returned
 * as name and action in table order. Rules that combine permissions belong in the facts, while the
 * rows settle which entries exclude each other.
 */
import { Permission } from '#domain/role/permission.ts';
import type { ContentMetadata } from '#generated/content_base';

export interface MenuSituation {
  readonly metadata: ContentMetadata;
  readonly isAuthor: boolean;
  readonly has: (permission: Permission) => boolean;
  readonly isReported: boolean;
  /**
   * True withholds all three delete entries, whatever the permissions. Leaving it out counts as
   * false.
   */
  readonly disableDelete?: boolean | undefined;
}

/**
 * The permission for editing each kind. Null means that nobody can edit it. Kinds that aren't
 * listed can be edited by super administrators.
 */
const EDIT_PERMISSIONS: Readonly<Record<string, Permission | null>> = {
  post: Permission.CONTENT_POST_CREATE,
  video: Permission.CONTENT_VIDEO_CREATE,
  poll: Permission.CONTENT_POLL_CREATE,
  fullGraphic: Permission.CONTENT_FULL_GRAPHIC_CREATE,
  event: Permission.CONTENT_EVENT_CREATE,
  challenge: Permission.CONTENT_CHALLENGE_MANAGE,
  announcement: Permission.CONTENT_ANNOUNCEMENT_CREATE,
  file: null,
  sms_message: null,
  challenge_response: null,
};

function factsOf({ metadata, isAuthor, has, isReported, disableDelete }: MenuSituation) {
  // The default applies only to undefined, so a kind listed with null stays null and is refused
  // below. A `poll` gives its own permission, a `file` gives null, and an unlisted kind gives
  // SUPERADMIN.
  const { [metadata.typeString]: editPermission = Permission.SUPERADMIN } = EDIT_PERMISSIONS;
  const isSuperAdmin = has(Permission.SUPERADMIN);
  const deletesOthers = has(Permission.CONTENT_DELETE_OTHERS);
  const inProgram = !!metadata.programContextHash;
  // Both hashes are needed. If the context hash also equals the content's own, the content stands
  // for the series itself, and plain Delete gives way to Delete Recurring Event.
  const inSeries = !!metadata.recurringEventContentHash && !!metadata.recurringEventContextHash;
  // The list in which teachers edit their challenges lacks those that are blocked.
  const correctsChallenge =
    isAuthor && metadata.typeString === 'challenge' && !!metadata.disableActions;
  // Feeds two entries. For a reported post, a user who also has CONTENT_DELETE_OTHERS gets Delete
  // & Resolve in place of Delete, plus Keep & Resolve.
  const mayResolve = isReported && has(Permission.CONTENT_REPORTS_MANAGE);
  return {
    isSuperAdmin,
    inSeries,
    isSeries: inSeries && metadata.recurringEventContextHash === metadata.contentContextHash,
    mayUnpin: has(Permission.SORLA_CONTENT_PIN) && !!metadata.pinEndTimestamp,
    mayReport: !isReported && has(Permission.CONTENT_REPORT_CREATE),
    mayResolve,
    mayDeleteAndResolve: !disableDelete && mayResolve && deletesOthers,
    mayDelete: !disableDelete && (deletesOthers ? !inProgram || isSuperAdmin : isAuthor),
    mayDeleteSeries: !disableDelete && (deletesOthers || isAuthor),
    mayChange:
      correctsChallenge ||
      (editPermission !== null &&
        has(editPermission) &&
        (isAuthor || has(Permission.SORLA_CONTENT_UPDATE_OTHERS))),
    isEditable: inProgram ? isSuperAdmin : !metadata.sorlaDesignerContent,
  };
}

type Facts = ReturnType<typeof factsOf>;

// prettier-ignore
const ENTRIES = [
  ['Debug',                  'debug',        facts => facts.isSuperAdmin],
  ['Unpin',                  'unpin',        facts => facts.mayUnpin],
  ['Delete & Resolve',       'delete',       facts => facts.mayDeleteAndResolve],
  ['Delete',                 'delete',       facts => facts.mayDelete && !facts.mayDeleteAndResolve && !facts.isSeries],
  ['Delete Recurring Event', 'deleteSeries', facts => facts.mayDeleteSeries && facts.inSeries],
  ['Edit',                   'edit',         facts => facts.mayChange && facts.isEditable],
  ['Report',                 'report',       facts => facts.mayReport],
  ['Keep & Resolve',         'resolve',      facts => facts.mayResolve],
  ['Edit Recurring Event',   'editSeries',   facts => facts.mayChange && facts.inSeries],
] as const satisfies readonly [name: string, action: string, isOffered: (facts: Facts) => boolean][];

/**
 * The union of the literals in the second column, which `as const` preserves. A new row extends it
 * without further changes.
 */
export type MenuAction = (typeof ENTRIES)[number][1];

/** The menu entries that all kinds of content share. Each kind can add its own after them. */
export function contentMenuEntries(situation: MenuSituation) {
  const facts = factsOf(situation);
  return ENTRIES.filter(([, , isOffered]) => isOffered(facts)).map(([name, action]) => ({
    name,
    action,
  }));
}
