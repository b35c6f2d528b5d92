/*
 * Describes the filter state of the five report families, each an interface on a common base. The
 * mappers take these types when they write a message and return them when they read one. Every
 * field is optional, so a filter in which nothing is chosen is valid too. A person may stand in a
 * filter in several forms, which `toPersonHash` reduces to the one that is sent.
 */
import type { HallPassStatus } from '../hall-pass/hall-pass-status.ts';
import type { ValueOf } from '../type/value-of.ts';
import type { ReportGroupBy } from './report-group-by.ts';

/** A person in a filter: found by a search, taken from a table row, or read from a stored filter. */
export type FilterPerson = string | { readonly hash: string } | { readonly personHash: string };

/**
 * A text is taken to be the hash itself. An object that has both keys yields `hash`.
 */
export function toPersonHash(person: FilterPerson): string {
  if (typeof person === 'string') return person;
  return 'hash' in person ? person.hash : person.personHash;
}

export const HallPassCreatedBy = { ALL: 'all', STUDENT: 'student', STAFF: 'staff' } as const;
export type HallPassCreatedBy = ValueOf<typeof HallPassCreatedBy>;

/** The attendance of a flex registration. */
export const FlexCheckinStatus = { IN: 'In', TARDY: 'Tardy', ABSENT: 'Absent' } as const;
export type FlexCheckinStatus = ValueOf<typeof FlexCheckinStatus>;

/** What the filters of all report families have in common. Only a stored filter has a page. */
export interface CommonFilterState {
  /**
   * May be present but undefined, which is how a message without a date is read.
   */
  readonly startDate?: Date | undefined;
  readonly endDate?: Date | undefined;
  readonly userList?: readonly number[];
  /**
   * Filled on reading. The writing mappers take the page as separate arguments and ignore these
   * two.
   */
  readonly limit?: number;
  readonly offset?: number;
}

export interface HallPassFilterState extends CommonFilterState {
  /**
   * If missing, it is sent as 'all'.
   */
  readonly createdBy?: HallPassCreatedBy;
  readonly issuedTo?: readonly FilterPerson[];
  readonly issuedBy?: readonly FilterPerson[];
  readonly hallpassType?: readonly number[];
  readonly status?: readonly HallPassStatus[];
  readonly deniedBy?: readonly number[];
  readonly deniedByBlackout?: readonly number[];
  readonly deniedByNoParty?: readonly number[];
}

export interface CheckInFilterState extends CommonFilterState {
  readonly reason?: readonly number[];
  readonly grade?: readonly string[];
  readonly issuedTo?: readonly FilterPerson[];
  readonly issuedBy?: readonly FilterPerson[];
  readonly role?: readonly string[];
  readonly bypassLenCheck?: boolean;
}

export interface PbisFilterState extends CommonFilterState {
  readonly grades?: readonly string[];
  readonly types?: readonly number[];
  readonly consTypes?: readonly number[];
  readonly issuedTo?: readonly FilterPerson[];
  readonly issuedBy?: readonly FilterPerson[];
  readonly consCatTypes?: readonly number[];
  readonly consStatus?: readonly string[];
  readonly automationTypes?: readonly number[];
  /**
   * Null and missing are both sent as 0, so after a round trip this is 0.
   */
  readonly consID?: number | null;
  readonly autoGroup?: number | null;
  /**
   * Here 0 is a value that is kept, unlike null and undefined, which leave the field unset.
   */
  readonly consequenceCategory?: number | null | undefined;
}

export interface PointsFilterState extends CommonFilterState {
  readonly grades?: readonly string[];
  readonly issuedTo?: readonly FilterPerson[];
  readonly teams?: readonly number[];
  readonly rewards?: readonly number[];
  /**
   * Filled on reading; on writing, the grouping is computed from the dates instead.
   */
  readonly groupBy?: ReportGroupBy | undefined;
}

export interface FlexFilterState extends CommonFilterState {
  readonly registrant?: readonly FilterPerson[];
  readonly registerer?: readonly FilterPerson[];
  readonly periods?: readonly number[];
  readonly activities?: readonly number[];
  /**
   * One status of the known set, whereas `checkinStatuses` holds texts that aren't checked on
   * reading.
   */
  readonly checkinStatus?: FlexCheckinStatus | undefined;
  readonly checkinStatuses?: readonly string[];
}
