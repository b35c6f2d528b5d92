import type { Observable } from 'rxjs';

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

export const DEFAULT_PUBLISH_INFO: PublishInfo = {
  publishDate: null,
  unpublishDate: null,
  endPinDate: null,
  commentRoleTypes: null,
};

/** Whether people see the content only from a later date on. */
export const isScheduled = ({ publishDate }: PublishInfo): boolean =>
  !!publishDate && publishDate > new Date();

/** The interface of components that edit the `PublishInfo` for a content manager. */
export interface PublishInfoEditComponent {
  /** Emits whenever the user changes a setting. */
  readonly publishInfoChange$: Observable<PublishInfo>;
  setPublishInfo(info: Partial<PublishInfo>): void;
  getPublishInfo(): PublishInfo;
  /** Returns only the user's changes. */
  getPartialPublishInfo(): Partial<PublishInfo>;
}
