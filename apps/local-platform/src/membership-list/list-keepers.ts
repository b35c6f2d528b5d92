import type { MembershipListType } from '#domain/membership-list';
import type { Person, School } from '../school.ts';
import type { StoredMembershipList } from './membership-lists.ts';

type Keeper = (school: School, list: StoredMembershipList, caller: Person) => boolean;

const keepers = new Map<MembershipListType, Keeper>();

/**
 * Lets people change lists of this type that belong to something of theirs, beside those who may change all
 * of them. Call it at the top level of the topic's file.
 */
export function defineListKeeper(type: MembershipListType, mayChange: Keeper): void {
  keepers.set(type, mayChange);
}

export const keepsList: Keeper = (school, list, caller) =>
  keepers.get(list.listType!)?.(school, list, caller) ?? false;
