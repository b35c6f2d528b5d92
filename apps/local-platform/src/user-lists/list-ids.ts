import { type School, schoolData } from '../school.ts';

/**
 * User lists, membership lists and classes share a sequence of IDs, because one call reads the
 * members of all three. Each seed uses a fixed range, so that its IDs are the same after a restart.
 */
export const FIRST_SEEDED_LIST_ID = { club: 1, membershipList: 101, class: 1001 } as const;

/** The seeded membership list of the teachers who look after the orchestra's trip. */
export const TRIP_MANAGERS_ID = FIRST_SEEDED_LIST_ID.membershipList;

/** The seeded membership list of the additional teachers of a flex activity. */
export const FLEX_TEACHERS_ID = FIRST_SEEDED_LIST_ID.membershipList + 100;

const counter = schoolData(() => ({ lastId: 100_000 }));

/** Returns an ID that no user list, membership list or class of the school has ever had. */
export const newListId = (school: School): number => ++counter(school).lastId;
