import type { MembershipListType } from '#domain/membership-list/membership-list-type.ts';
import type { PeopleSelectorHandle } from '#app/shared/people-selector/people-selector-handle.ts';
import type { PeopleSelectorPerson } from '#app/shared/people-selector/people-selector-person.ts';

export interface ListMembershipData {
  /** A list that doesn't exist yet has a `tempId` instead. */
  readonly listId: number | undefined;
  readonly tempId: string | null;
  readonly listType: MembershipListType;
  readonly contextHash: string | null;
  readonly name: string;
  /** Role types. */
  readonly excludedRoles: readonly string[];
  /** More about some people, by their hashes. They are listed even if they are not on the list. */
  readonly metadata?: Readonly<Record<string, Partial<PeopleSelectorPerson>>> | undefined;
}

export const ListMembershipSelector = 'List Membership' as PeopleSelectorHandle<
  'List Membership',
  'add' | 'remove',
  ListMembershipData
>;
