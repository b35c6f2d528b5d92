/** The fields of a `Date` message, which is a calendar day without a time zone. */
interface DateRecord {
  readonly year: number;
  readonly month: number;
  readonly day: number;
}

/** The fields of a `DateTime` message, which has the date and time of the author's clock. */
interface DateTimeRecord extends DateRecord {
  readonly seconds: number;
}

export function toDate(date: Date): DateRecord {
  return { year: date.getFullYear(), month: date.getMonth() + 1, day: date.getDate() };
}

/** Converts a day that was read as midnight in UTC. */
export function toDateUtc(date: Date): DateRecord {
  return { year: date.getUTCFullYear(), month: date.getUTCMonth() + 1, day: date.getUTCDate() };
}

export function toDateTime(date: Date): DateTimeRecord {
  return {
    ...toDate(date),
    // Counted from 1, because 0 means that there is no time.
    seconds: date.getHours() * 3600 + date.getMinutes() * 60 + date.getSeconds() + 1,
  };
}

export function fromDate({ year, month, day }: DateRecord): Date {
  return new Date(year, month - 1, day);
}

export function fromDateTime({ year, month, day, seconds }: DateTimeRecord): Date {
  // The `Date` constructor works in wall-clock time, so days of 23 or 25 hours need no correction.
  return new Date(year, month - 1, day, 0, 0, Math.max(0, seconds - 1));
}

// The backend sends an event's times in UTC for editing, but expects them in the author's time
// zone.

export function toDateTimeUtc(date: Date): DateTimeRecord {
  const secondOfDay = Math.floor(date.getTime() / 1000) % 86_400;
  return { ...toDateUtc(date), seconds: secondOfDay + 1 };
}

export function fromDateTimeUtc({ year, month, day, seconds }: DateTimeRecord): Date {
  return new Date(Date.UTC(year, month - 1, day, 0, 0, Math.max(0, seconds - 1)));
}

/** The last minute of the day, until which something due on that day can be done. */
export function dateRecordToEndOfDay({ year, month, day }: DateRecord): Date {
  return new Date(year, month - 1, day, 23, 59);
}
