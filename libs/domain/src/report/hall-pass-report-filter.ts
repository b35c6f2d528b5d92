/*
 * Holds the filter keys as constants and, under the same name, as a union type, so that a text
 * outside the list fails to compile where the type is required.
 */
import type { ValueOf } from '../type/value-of.ts';

/** The keys of the filters of hall-pass reports. */
export const HallPassReportFilter = {
  ISSUED_TO: 'issuedTo',
  HALLPASS_TYPE: 'hallpassType',
  CREATED_BY: 'createdBy',
  START_DATE: 'startDate',
  END_DATE: 'endDate',
  GROUP_BY: 'groupBy',
  SORT_BY: 'sortBy',
  ISSUED_BY: 'issuedBy',
  USER_LIST: 'userList',
  STATUS: 'status',
  DENIED_BY: 'deniedBy',
  DENIED_BY_BLACKOUT: 'deniedByBlackout',
  DENIED_BY_NO_PARTY: 'deniedByNoParty',
} as const;
export type HallPassReportFilter = ValueOf<typeof HallPassReportFilter>;
