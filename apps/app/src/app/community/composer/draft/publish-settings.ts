import type { DateTimeOffset } from '#ui/date/date-time-offset.ts';
import type { EmailContentOptions } from '#app/community/content/content-email-service.ts';
import type { PublishChanges } from '#app/community/publishing/publish-info.ts';

/** The publish settings that the author has changed. */
export interface PublishSettings {
  readonly changes: PublishChanges;
  /** The position of new content in its program. */
  readonly programOffset: DateTimeOffset | null;
  readonly sendsEmail: boolean;
  readonly email: EmailContentOptions;
}

export const NO_SETTINGS: PublishSettings = {
  changes: {},
  programOffset: null,
  sendsEmail: false,
  email: { roleTypes: [], includeUnregistered: false },
};
