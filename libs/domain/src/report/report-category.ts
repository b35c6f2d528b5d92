import type { ValueOf } from '../type/value-of.ts';
import { isEnumValue } from '../type/enum-value.ts';
import { ReportType } from './report-type.ts';

/** The families of reports. All reports of a family have the same filters. */
export const ReportCategory = {
  HALL_PASS: 1,
  CHECK_IN: 2,
  PBIS: 3,
  POINTS: 4,
  FLEX: 5,
  EVENT: 6,
} as const;
export type ReportCategory = ValueOf<typeof ReportCategory>;

const prefixes: readonly (readonly [string, ReportCategory])[] = [
  ['hall_pass', ReportCategory.HALL_PASS],
  ['checkin', ReportCategory.CHECK_IN],
  ['pbis', ReportCategory.PBIS],
  ['points', ReportCategory.POINTS],
  ['flex', ReportCategory.FLEX],
  ['event', ReportCategory.EVENT],
];

export function reportTypeToCategory(type: string): ReportCategory {
  const prefix = prefixes.find(([prefix]) => type.startsWith(prefix));
  // The automation counters are shown beside the automations and have no filters.
  if (!prefix || !isEnumValue(ReportType, type) || type === ReportType.PBIS_AUTOMATION_COUNT) {
    throw new Error('Invalid report type');
  }
  return prefix[1];
}
