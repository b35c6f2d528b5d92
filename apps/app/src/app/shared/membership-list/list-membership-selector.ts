import type { MembershipListType } from '#domain/membership-list/membership-list-type.ts';
import type { PeopleSelectorHandle } from '#app/shared/people-selector/people-selector-handle.ts';
import type { PeopleSelectorPerson } from '#app/shared/people-selector/people-selector-person.ts';

export interface ListMembershipData {
  /** Undefined for a list that doesn't exist yet. It has a `tempId` instead. */
  readonly listId: number | undefined;
  readonly tempId: string | null;
  readonly listType: MembershipListType;
  readonly contextHash: string | null;
  readonly name: string;
  /** Role types. */
  readonly excludedRoles: readonly string[];
  /**
   * Further data about some people, by their hashes. These people are shown even if they aren't on
   * the list.
   */
  readonly metadata?: Readonly<Record<string, Partial<PeopleSelectorPerson>>> | undefined;
}

export const ListMembershipSelector = 'List Membership' as PeopleSelectorHandle<
  'List Membership',
  'add' | 'remove',
  ListMembershipData
>;
