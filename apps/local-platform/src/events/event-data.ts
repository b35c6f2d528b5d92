import { fromDateTime } from '#domain/date/proto-date-converters.ts';
import type { AdditionalDate, EventInfo } from '#generated/event';
import type { Attendance } from './attendance.ts';

export interface EventData {
  readonly info: EventInfo;
  /** By person hash. */
  readonly people: Map<string, Attendance>;
  /**
   * The IDs of the dates that were cancelled with the event as a whole. Those that are added later
   * take place. Defaults to the first date.
   */
  readonly cancelledDates?: readonly number[];
  /** Set on a blocked day: the dates that its series gets once the day is published. */
  readonly addedDates?: readonly AdditionalDate[];
  /**
   * Set on a day of a series: what the series said when the day last followed it. Its times are those
   * that the author of the series has seen.
   */
  readonly fromSeries?: {
    readonly info: EventInfo;
    readonly commentingRoles: string[];
  };
}

export function timesOf({ eventStart, eventEnd }: EventInfo) {
  return {
    start: eventStart && fromDateTime(eventStart),
    end: eventEnd && fromDateTime(eventEnd),
  };
}
