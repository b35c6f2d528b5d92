/*
 * Maps a moderation status to the label, color and icon that represent it, with a grey look as the
 * fallback.
 */
import type { ModerationStatus } from '#domain/moderation/moderation-status.ts';
import type { SlTagColor } from '#ui/tag/sl-tag-component.ts';

interface StatusLook {
  readonly label: string;
  readonly color: SlTagColor;
  readonly icon?: string;
}

/**
 * The `satisfies` clause makes the compiler demand an entry for each known status, while the wider
 * declared type lets `lookOf` index with any string.
 */
const LOOKS: Readonly<Record<string, StatusLook>> = {
  REPORTED: { label: 'Reported', color: 'yellow', icon: 'flag-icon' },
  BLOCKED: { label: 'Blocked', color: 'red', icon: 'warning-o' },
  DELETED: { label: 'Deleted', color: 'grey', icon: 'trash-o' },
  RESOLVED: { label: 'Resolved', color: 'green', icon: 'resolved-o' },
  PUBLISHED: { label: 'Published', color: 'green', icon: 'publish-o' },
} satisfies Record<ModerationStatus, StatusLook>;

/** A status that this version doesn't know is shown by its name. */
export const lookOf = (status: string): StatusLook =>
  LOOKS[status] ?? { label: status, color: 'grey' };
