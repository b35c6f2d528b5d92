import type { MembershipListRecord } from '#domain/membership-list/membership-list-record.ts';
import type { MembershipListType } from '#domain/membership-list/membership-list-type.ts';
import { getImageUrl } from '#ui/asset/image-url.ts';
import { MembershipListTableMessages } from './membership-list-messages.ts';

/** Identifies a list by its `id`, by the item to which it belongs, or as a new list of a type. */
export interface MembershipListEntry {
  readonly id?: number | undefined;
  readonly type?: MembershipListType;
  readonly contextHash?: string;
}

/** A list that isn't saved yet has a `tempId` and no `id`. */
export type MembershipListRow = Partial<MembershipListRecord> & { readonly tempId?: string };

export const nameOf = ({ name = '' }: MembershipListRow): string =>
  name || MembershipListTableMessages.LIST_NAME_PLACEHOLDER;

/** Returns the uploaded picture or the preset, or an empty text if there is neither. */
export const imageOf = ({ assetPath = '', bannerImage }: MembershipListRow): string =>
  getImageUrl(assetPath || bannerImage, ['studio', 'bannerlibpreview', 'cardbanner']);
