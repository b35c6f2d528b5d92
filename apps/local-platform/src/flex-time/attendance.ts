import { periodStart } from '#domain/flex-time/flex-period.ts';
import { FlexCheckinStatus } from '#domain/report/report-filters.ts';
import type { FlexTimePeriod } from '#generated/flex_time';
import type { StoredRegistration } from './flex-store.ts';

const { ABSENT, IN, TARDY } = FlexCheckinStatus;

/**
 * Returns the attendance as shown in reports. Empty until the period begins, because nobody is
 * absent before that.
 */
export function attendanceOf(
  { checkin }: StoredRegistration,
  period: FlexTimePeriod,
  now: Date,
): FlexCheckinStatus | '' {
  if (checkin) return checkin.isTardy ? TARDY : IN;
  return periodStart(period) <= now ? ABSENT : '';
}
