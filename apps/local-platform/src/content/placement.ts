import type { ContentTypeString } from '#domain/content/content-type-string.ts';

// Live lists clone and compare these records, so they hold plain data only.

/** A post, poll, comment and so on. Nobody but its author sees it until it is placed. */
export interface Content<Data = unknown> {
  readonly hash: string;
  readonly typeString: ContentTypeString;
  readonly authorHash: string;
  data: Data;
  /** Empty when the group's or the Sorla's list applies. */
  commentingRoles: string[];
  /** The context hashes of its placements. */
  readonly contextHashes: string[];
}

/** Where content is placed. Comments and challenge responses belong to another context. */
export type Owner =
  | { readonly type: 'sorla' }
  | { readonly type: 'group' | 'program' | 'context'; readonly hash: string };

export interface Schedule {
  publishAt: Date;
  unpublishAt?: Date | undefined;
  pinEnd?: Date | undefined;
}

/** Content in one place. Likes, comments and reports belong to this, by its context hash. */
export interface Placement<Data = unknown> extends Schedule {
  readonly contextHash: string;
  readonly content: Content<Data>;
  readonly owner: Owner;
  state: 'live' | 'blocked' | 'deleted';
  /** Person hashes, earliest first. */
  readonly likedBy: Set<string>;
  /** The context hashes of the comments and responses placed on it, earliest first. */
  readonly children: string[];
  /** Set when a program brought it here. */
  readonly programContextHash?: string;
  /** Set on a recurring series and on each of its occurrences. */
  series?: { readonly contentHash: string; readonly contextHash: string };
}

export const ownerGroupHashOf = ({ owner }: Placement): string =>
  owner.type === 'group' ? owner.hash : '';

export const isPinned = ({ pinEnd }: Placement, now: Date): boolean => !!pinEnd && pinEnd > now;

export const isInWindow = ({ publishAt, unpublishAt }: Placement, now: Date): boolean =>
  publishAt <= now && !(unpublishAt && unpublishAt <= now);
