import type { ContentTypeString } from '#domain/content/content-type-string.ts';

// Live lists clone and compare these records, so they contain only plain data.

/** A post, a poll, a comment and so on. Only its author sees it until it is placed. */
export interface Content<Data = unknown> {
  readonly hash: string;
  readonly typeString: ContentTypeString;
  readonly authorHash: string;
  data: Data;
  /** If empty, the roles of the group or the Sorla apply. */
  commentingRoles: string[];
  /** The context hashes of its placements. */
  readonly contextHashes: string[];
}

/** The place of content. The place of comments and challenge responses is another placement. */
export type Owner =
  | { readonly type: 'sorla' }
  | { readonly type: 'group' | 'program' | 'context'; readonly hash: string };

export interface Schedule {
  publishAt: Date;
  unpublishAt?: Date | undefined;
  pinEnd?: Date | undefined;
}

/**
 * Content in one place. Likes, comments and reports belong to the placement and refer to its
 * context hash.
 */
export interface Placement<Data = unknown> extends Schedule {
  readonly contextHash: string;
  readonly content: Content<Data>;
  owner: Owner;
  state: 'live' | 'blocked' | 'deleted';
  /** The hashes of the people, in the order of their likes. */
  readonly likedBy: Set<string>;
  /** The context hashes of the comments and responses, the oldest first. */
  readonly children: string[];
  /** Set if a program has placed it here. */
  readonly programContextHash?: string;
  /** Set on a recurring series and on each of its occurrences. */
  series?: { readonly contentHash: string; readonly contextHash: string };
  /** Set on an occurrence that was deleted with its series: what it was before. */
  stateInSeries?: 'live' | 'blocked' | undefined;
}

export const ownerGroupHashOf = ({ owner }: Placement): string =>
  owner.type === 'group' ? owner.hash : '';

/** Whether it is in the feed of the Sorla or of a group, and not below other content. */
export const isInFeed = ({ owner }: Placement): boolean =>
  owner.type === 'sorla' || owner.type === 'group';

export const isPinned = ({ pinEnd }: Placement, now: Date): boolean => !!pinEnd && pinEnd > now;

export const isInWindow = ({ publishAt, unpublishAt }: Placement, now: Date): boolean =>
  publishAt <= now && !(unpublishAt && unpublishAt <= now);

/** Whether people who may see the place of the content can read it now. */
export const isPublished = (placement: Placement, now: Date): boolean =>
  placement.state === 'live' && isInWindow(placement, now);
