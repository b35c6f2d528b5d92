/** The fields of the wire's `Date`: a day of the calendar, nowhere an instant. */
interface DateRecord {
  readonly year: number;
  readonly month: number;
  readonly day: number;
}

/** The fields of the wire's `DateTime`: a date and time on the writer's wall clock. */
interface DateTimeRecord extends DateRecord {
  readonly seconds: number;
}

export function toDate(date: Date): DateRecord {
  return { year: date.getFullYear(), month: date.getMonth() + 1, day: date.getDate() };
}

/** For days that were read as midnight in UTC. */
export function toDateUtc(date: Date): DateRecord {
  return { year: date.getUTCFullYear(), month: date.getUTCMonth() + 1, day: date.getUTCDate() };
}

export function toDateTime(date: Date): DateTimeRecord {
  return {
    ...toDate(date),
    // One more than the second of the day: 0 is the wire's "not told".
    seconds: date.getHours() * 3600 + date.getMinutes() * 60 + date.getSeconds() + 1,
  };
}

export function fromDate({ year, month, day }: DateRecord): Date {
  return new Date(year, month - 1, day);
}

export function fromDateTime({ year, month, day, seconds }: DateTimeRecord): Date {
  // The constructor counts on the wall clock, so a day of 23 or 25 hours does no harm.
  return new Date(year, month - 1, day, 0, 0, Math.max(0, seconds - 1));
}

// Events are read for editing on the clock of UTC, and written on that of their author.

export function toDateTimeUtc(date: Date): DateTimeRecord {
  const secondOfDay = Math.floor(date.getTime() / 1000) % 86_400;
  return { ...toDateUtc(date), seconds: secondOfDay + 1 };
}

export function fromDateTimeUtc({ year, month, day, seconds }: DateTimeRecord): Date {
  return new Date(Date.UTC(year, month - 1, day, 0, 0, Math.max(0, seconds - 1)));
}

/** The last minute of the day, for what is due on it. */
export function dateRecordToEndOfDay({ year, month, day }: DateRecord): Date {
  return new Date(year, month - 1, day, 23, 59);
}
