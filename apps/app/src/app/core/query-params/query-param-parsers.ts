import { endOfDay, formatISO, isEqual, isValid, parseISO } from 'date-fns';
import { type ReportDateRange, defaultReportRange } from '#domain/report/report-date-range.ts';

type Values = Readonly<Record<string, unknown>>;

/**
 * Reads the query of a URL. The defaults define the parameters and their types. A missing or
 * invalid parameter keeps its default.
 */
export function parseQueryParams<T extends Values>(query: Values, defaults: T): T {
  const entries = Object.entries(defaults).map(([key, fallback]) => {
    const text = query[key];
    return [key, typeof text === 'string' ? (parse(text, fallback) ?? fallback) : fallback];
  });
  return Object.fromEntries(entries) as T;
}

function parse(text: string, like: unknown): unknown {
  if (like instanceof Date) {
    const date = parseISO(text);
    if (!isValid(date)) return undefined;
    // If the default is the end of a day, so is the parsed date.
    return isEqual(like, endOfDay(like)) ? endOfDay(date) : date;
  }
  if (like === undefined || like === null || typeof like === 'string') return text;
  try {
    const value: unknown = JSON.parse(text);
    const isAlike = typeof value === typeof like && Array.isArray(value) === Array.isArray(like);
    return isAlike ? value : undefined;
  } catch {
    return undefined;
  }
}

/** The parameters as texts for a URL. `null` removes a parameter. */
export function serializeQueryParams(values: Values): Record<string, string | null> {
  return Object.fromEntries(
    Object.entries(values).map(([key, value]) => [key, serialize(value)] as const),
  );
}

function serialize(value: unknown): string | null {
  if (value === undefined || value === null) return null;
  if (value instanceof Date) return formatISO(value, { representation: 'date' });
  return typeof value === 'string' ? value : JSON.stringify(value);
}

/** Defaults to the dates of most lists and reports. */
export function dateRangeQuerySchema(defaults: Partial<ReportDateRange> = {}): {
  readonly start_date: Date;
  readonly end_date: Date;
} {
  const { startDate, endDate } = { ...defaultReportRange(), ...defaults };
  return { start_date: startDate, end_date: endDate };
}
