import type { Observable } from 'rxjs';
import { correctedTime } from '#domain/date/corrected-time.ts';
import { mergeAudience } from '#domain/equal/merge-audience.ts';

/**
 * The settings for publishing content. In a partial object, a missing key leaves a setting
 * unchanged, and null clears it.
 */
export interface PublishInfo {
  /** Null publishes the content at once. */
  readonly publishDate: Date | null;
  readonly unpublishDate: Date | null;
  readonly endPinDate: Date | null;
  /** Null if it isn't set. With an empty list, the defaults apply. */
  readonly commentRoleTypes: readonly string[] | null;
}

/** The settings that an author has changed. */
export interface PublishChanges extends Partial<PublishInfo> {
  /** The commenting roles before the change. A colleague may change them meanwhile. */
  readonly formerRoleTypes?: readonly string[] | null;
}

export const DEFAULT_PUBLISH_INFO: PublishInfo = {
  publishDate: null,
  unpublishDate: null,
  endPinDate: null,
  commentRoleTypes: null,
};

/** Adds what `applyPublishChanges` needs. `stored` are the settings as the author saw them. */
export const toPublishChanges = (
  stored: PublishInfo,
  changes: Partial<PublishInfo>,
): PublishChanges => ({
  ...changes,
  ...(changes.commentRoleTypes && { formerRoleTypes: stored.commentRoleTypes }),
});

/**
 * Removes the dates that have passed while new content was a draft. It is published now, and so on top
 * of the feed.
 */
export function withoutPastDates(changes: PublishChanges, today: Date): PublishChanges {
  const { publishDate, endPinDate, ...others } = changes;
  const isPast = (date: Date | null | undefined) => !!date && date < today;
  return {
    ...others,
    ...(publishDate !== undefined && !isPast(publishDate) && { publishDate }),
    ...(endPinDate !== undefined && !isPast(endPinDate) && { endPinDate }),
  };
}

/** Applies the changes to the settings, which a colleague may have changed since. */
export function applyPublishChanges(
  stored: PublishInfo,
  { formerRoleTypes: former, ...changes }: PublishChanges,
): PublishInfo {
  const [current, own] = [stored.commentRoleTypes, changes.commentRoleTypes];
  const isMerged = current && former && own;
  return {
    ...stored,
    ...changes,
    ...(isMerged && { commentRoleTypes: mergeAudience(current, former, own) }),
  };
}

/** Whether people see the content only from a later date on. */
export const isScheduled = ({ publishDate }: PublishInfo): boolean =>
  !!publishDate && publishDate > correctedTime();

/** Whether the content would leave the feed before it appears there. */
export const endsTooEarly = ({
  publishDate,
  unpublishDate,
}: Pick<PublishInfo, 'publishDate' | 'unpublishDate'>): boolean =>
  !!unpublishDate && unpublishDate < (publishDate ?? correctedTime());

/** The interface of components that edit the `PublishInfo` for a content manager. */
export interface PublishInfoEditComponent {
  /** Emits whenever the user changes a setting. */
  readonly publishInfoChange$: Observable<PublishInfo>;
  setPublishInfo(info: Partial<PublishInfo>): void;
  getPublishInfo(): PublishInfo;
  /** Returns only the user's changes. */
  getPartialPublishInfo(): Partial<PublishInfo>;
}
