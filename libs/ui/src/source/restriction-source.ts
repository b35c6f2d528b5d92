import { InjectionToken } from '@angular/core';
import type { MembershipList } from '#generated/membership_list';

/** The options that a restriction can use. The app provides it. */
export interface RestrictionSource {
  /** The roles, stickers, groups, grades or check-in reasons of the school. */
  options(
    kind: 'roles' | 'stickerIds' | 'sorlaGroupHashes' | 'grades' | 'restrictedCheckinReasonId',
  ): Promise<readonly { readonly label: string; readonly value: unknown }[]>;
  /** Returns how many people are on a list now. */
  people(listId: number): Promise<Pick<MembershipList, 'memberCount'>>;
  /** Lets the user choose the people of a list. Creates a new list if `list` is undefined. */
  editPeople(
    listType: string,
    list: Partial<MembershipList> | undefined,
  ): Promise<MembershipList | undefined>;
}

export const RESTRICTION_SOURCE = new InjectionToken<RestrictionSource>('RESTRICTION_SOURCE');
