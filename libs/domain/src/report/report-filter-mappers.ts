/*
 * Translates the filter state of each report family into the fields of its protobuf message and
 * back. Both directions spread a shared part for dates, users and page, then map the family's own
 * fields, whose names often differ between the two sides. Lists are copied on the way out, and
 * people are reduced to their hashes, so they come back as plain texts. Reading throws where a
 * status or grouping that is checked against a known set isn't in it.
 */
import type { CheckInReportFilters } from '#generated/checkin';
import type { PointsReportFilters } from '#generated/points';
import type {
  FlexReportFilters,
  HallPassReportFilters,
  PbisReportFilters,
} from '#generated/stats_report';
import { fromDate, toDateTime } from '../date/proto-date-converters.ts';
import { HallPassStatus } from '../hall-pass/hall-pass-status.ts';
import { toEnumValue } from '../type/enum-value.ts';
import {
  type CheckInFilterState,
  type CommonFilterState,
  type FilterPerson,
  FlexCheckinStatus,
  type FlexFilterState,
  HallPassCreatedBy,
  type HallPassFilterState,
  type PbisFilterState,
  type PointsFilterState,
  toPersonHash,
} from './report-filters.ts';
import { ReportGroupBy, getReportGroupBy } from './report-group-by.ts';

/** The fields that the filter messages of all five families share. */
export type CommonFilterMessage = Pick<
  HallPassReportFilters,
  'startDate' | 'endDate' | 'user' | 'limit' | 'offset'
>;

/**
 * A missing list is sent as an empty one. The copy turns the readonly list of the state into a
 * mutable one and leaves the state's own array out of the message.
 */
const list = <T>(values: readonly T[] = []): T[] => [...values];
const hashes = (people: readonly FilterPerson[] = []) => people.map(toPersonHash);

/**
 * A missing date leaves its key out, so the message field stays unset. The page comes from the
 * arguments, not from the filter's own `limit` and `offset`, and is 0 and 0 without them.
 */
function writeCommon({ startDate, endDate, userList }: CommonFilterState, limit = 0, offset = 0) {
  return {
    ...(startDate && { startDate: toDateTime(startDate) }),
    ...(endDate && { endDate: toDateTime(endDate) }),
    user: list(userList),
    limit,
    offset,
  };
}

/**
 * Unlike in `writeCommon`, the date keys are present even without a date, holding undefined, and
 * `userList` is the message's own array, not a copy.
 */
function readCommon({ startDate, endDate, user, limit, offset }: CommonFilterMessage) {
  return {
    startDate: startDate && fromDate(startDate),
    endDate: endDate && fromDate(endDate),
    userList: user,
    limit,
    offset,
  };
}

/**
 * `createdBy` travels as `studentCreated`. A filter without it is sent as 'all', and so reads back
 * as 'all' instead of missing.
 */
export function toHallPassReportFiltersProto(
  filter: HallPassFilterState,
  limit?: number,
  offset?: number,
) {
  return {
    ...writeCommon(filter, limit, offset),
    studentCreated: filter.createdBy ?? HallPassCreatedBy.ALL,
    issuedTo: hashes(filter.issuedTo),
    issuedBy: hashes(filter.issuedBy),
    passType: list(filter.hallpassType),
    status: list(filter.status),
    deniedBy: list(filter.deniedBy),
    deniedByBlackout: list(filter.deniedByBlackout),
    deniedByNoParty: list(filter.deniedByNoParty),
  };
}

export function fromHallPassReportFiltersProto(
  message: HallPassReportFilters,
): HallPassFilterState {
  // An empty text isn't looked up as an enum value; `createdBy` is then left out.
  const { studentCreated } = message;
  return {
    ...readCommon(message),
    ...(studentCreated && { createdBy: toEnumValue(HallPassCreatedBy, studentCreated) }),
    issuedTo: message.issuedTo,
    issuedBy: message.issuedBy,
    hallpassType: message.passType,
    status: message.status.map(status => toEnumValue(HallPassStatus, status)),
    deniedBy: message.deniedBy,
    deniedByBlackout: message.deniedByBlackout,
    deniedByNoParty: message.deniedByNoParty,
  };
}

/**
 * `bypassLenCheck` is sent as true whatever the filter holds.
 */
export function toCheckInReportFiltersProto(
  filter: CheckInFilterState,
  limit?: number,
  offset?: number,
) {
  return {
    ...writeCommon(filter, limit, offset),
    checkinReasonIds: list(filter.reason),
    grade: list(filter.grade),
    issuedTo: hashes(filter.issuedTo),
    issuedBy: hashes(filter.issuedBy),
    roles: list(filter.role),
    bypassLenCheck: true,
  };
}

/**
 * Roles and grades are taken over as texts without a check, unlike the statuses of hall passes.
 */
export function fromCheckInReportFiltersProto(message: CheckInReportFilters): CheckInFilterState {
  return {
    ...readCommon(message),
    reason: message.checkinReasonIds,
    grade: message.grade,
    issuedTo: message.issuedTo,
    issuedBy: message.issuedBy,
    role: message.roles,
    bypassLenCheck: message.bypassLenCheck,
  };
}

/**
 * A missing or null `consID` or `autoGroup` is sent as 0 and reads back as 0, so the difference
 * between them is lost.
 */
export function toPbisReportFiltersProto(filter: PbisFilterState, limit?: number, offset?: number) {
  // The category may be 0, so it is wrapped in an object of its own, and its type is tested, not
  // its truth. 0 is sent as `{ value: 0 }`, while null and undefined leave the field unset.
  const { consequenceCategory: category } = filter;
  return {
    ...writeCommon(filter, limit, offset),
    grade: list(filter.grades),
    behaviorType: list(filter.types),
    consequenceType: list(filter.consTypes),
    issuedTo: hashes(filter.issuedTo),
    issuedBy: hashes(filter.issuedBy),
    consequenceCatType: list(filter.consCatTypes),
    consequenceStatus: list(filter.consStatus),
    automationType: list(filter.automationTypes),
    consequenceId: filter.consID ?? 0,
    automationGroupId: filter.autoGroup ?? 0,
    ...(typeof category === 'number' && { consequenceCategory: { value: category } }),
  };
}

/**
 * An unset category reads back as undefined, also where the filter held null.
 */
export function fromPbisReportFiltersProto(message: PbisReportFilters): PbisFilterState {
  return {
    ...readCommon(message),
    grades: message.grade,
    types: message.behaviorType,
    consTypes: message.consequenceType,
    issuedTo: message.issuedTo,
    issuedBy: message.issuedBy,
    consCatTypes: message.consequenceCatType,
    consStatus: message.consequenceStatus,
    automationTypes: message.automationType,
    consID: message.consequenceId,
    autoGroup: message.automationGroupId,
    consequenceCategory: message.consequenceCategory?.value,
  };
}

/**
 * The filter's own `groupBy` isn't read: the grouping is derived from the dates, so that it can't
 * contradict them. From 4 to 8 May it is 'day'. If either date is missing, no grouping is sent.
 */
export function toPointsReportFiltersProto(
  filter: PointsFilterState,
  limit?: number,
  offset?: number,
) {
  const { startDate, endDate } = filter;
  return {
    ...writeCommon(filter, limit, offset),
    grade: list(filter.grades),
    issuedTo: hashes(filter.issuedTo),
    teams: list(filter.teams),
    reward: list(filter.rewards),
    groupBy: startDate && endDate ? getReportGroupBy(startDate, endDate) : '',
  };
}

export function fromPointsReportFiltersProto(message: PointsReportFilters): PointsFilterState {
  return {
    ...readCommon(message),
    grades: message.grade,
    issuedTo: message.issuedTo,
    teams: message.teams,
    rewards: message.reward,
    // A scheduled report is stored without dates, and so without a grouping.
    groupBy: message.groupBy ? toEnumValue(ReportGroupBy, message.groupBy) : undefined,
  };
}

/**
 * With `firstPeriodOnly`, periods 4 and 7 are sent as 4 alone. Otherwise the end of the slice is
 * undefined, which keeps the whole list.
 */
export function toFlexReportFiltersProto(
  filter: FlexFilterState,
  limit?: number,
  offset?: number,
  firstPeriodOnly = false,
) {
  return {
    ...writeCommon(filter, limit, offset),
    registrantHash: hashes(filter.registrant),
    registererHash: hashes(filter.registerer),
    periodId: list(filter.periods).slice(0, firstPeriodOnly ? 1 : undefined),
    activityId: list(filter.activities),
    checkinStatus: filter.checkinStatus ?? '',
    checkinStatuses: list(filter.checkinStatuses),
  };
}

/**
 * The single status is checked against `FlexCheckinStatus`, while the list of statuses is passed
 * on unchecked.
 */
export function fromFlexReportFiltersProto(message: FlexReportFilters): FlexFilterState {
  const { checkinStatus } = message;
  return {
    ...readCommon(message),
    registrant: message.registrantHash,
    registerer: message.registererHash,
    periods: message.periodId,
    activities: message.activityId,
    checkinStatus: checkinStatus ? toEnumValue(FlexCheckinStatus, checkinStatus) : undefined,
    checkinStatuses: message.checkinStatuses,
  };
}
