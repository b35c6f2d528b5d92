import type { Observable } from 'rxjs';

/** How content is placed. In a partial one, a missing key leaves its setting as it is, and null clears it. */
export interface PublishInfo {
  /** Null for at once. */
  readonly publishDate: Date | null;
  readonly unpublishDate: Date | null;
  readonly endPinDate: Date | null;
  /** Null when not set. An empty list makes the content follow the defaults. */
  readonly commentRoleTypes: readonly string[] | null;
}

export const DEFAULT_PUBLISH_INFO: PublishInfo = {
  publishDate: null,
  unpublishDate: null,
  endPinDate: null,
  commentRoleTypes: null,
};

/** The component that edits a content manager's publish info. */
export interface PublishInfoEditComponent {
  /** Emits whenever the user changes a setting. */
  readonly publishInfoChange$: Observable<PublishInfo>;
  setPublishInfo(info: Partial<PublishInfo>): void;
  getPublishInfo(): PublishInfo;
  /** Only what the user changed. */
  getPartialPublishInfo(): Partial<PublishInfo>;
}
