/*
 * Picks the teams out of a school's membership lists. Inactive teams are included unless the
 * caller asks for `activeTeams`.
 */
import { type StoredMembershipList, membershipLists } from '../membership-list/membership-lists.ts';
import type { School } from '../school.ts';

export type Team = StoredMembershipList;

export const allTeams = (school: School): Team[] =>
  [...membershipLists(school).values()].filter(({ listType }) => listType === 'SCHOOL_TEAM');

export const activeTeams = (school: School): Team[] =>
  allTeams(school).filter(({ active }) => active);
