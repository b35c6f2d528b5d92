import type { FilterObject } from '#wire/live-list/to-stream-filter.ts';
import { IdDashboardMessages as Messages } from './id-dashboard-messages.ts';

// prettier-ignore
export const ID_STATUS_FILTERS = [
  { value: 'active', label: Messages.STATUS_FILTER_ACTIVE, count: 'active', id: 'active' },
  { value: 'inactive', label: Messages.STATUS_FILTER_INACTIVE, count: 'inactive', id: 'inactive' },
  { value: 'no-photos', label: Messages.STATUS_FILTER_NO_PHOTOS, count: 'noPhoto', id: 'no-photo' },
  { value: 'temp-photos', label: Messages.STATUS_FILTER_TEMP_PHOTOS, count: 'tempPhoto', id: 'temp-photo' },
  { value: 'print-id', label: Messages.STATUS_FILTER_PRINT_ID, count: 'printId', id: 'print-id' },
] as const;
type IdStatusFilter = (typeof ID_STATUS_FILTERS)[number]['value'];

export interface IdFilters {
  readonly personHash?: readonly string[];
  readonly role?: string | null;
  readonly grade?: string | null;
  readonly userList?: readonly number[] | null;
  readonly status?: IdStatusFilter | null;
}

/** Leaves out an empty list, which the backend would understand as "none of these". */
const includes = (value: { stringValue: string }[] | { int32Value: number }[] = []) =>
  value.length ? { op: { case: 'includes' as const, value: { value } } } : undefined;

export function toFilterObject({
  personHash,
  role,
  grade,
  userList,
  status,
}: IdFilters): FilterObject {
  const chosen = ID_STATUS_FILTERS.find(({ value }) => value === status);
  return {
    ...(role && { role }),
    ...(grade && { grade }),
    ...(chosen && { [`${chosen.count}Status`]: true }),
    userList: includes(userList?.map(int32Value => ({ int32Value }))),
    personHash: includes(personHash?.map(stringValue => ({ stringValue }))),
  };
}
