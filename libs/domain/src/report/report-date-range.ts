import { endOfDay } from 'date-fns/endOfDay';
import { formatISO } from 'date-fns/formatISO';
import { isValid } from 'date-fns/isValid';
import { parseISO } from 'date-fns/parseISO';
import { startOfDay } from 'date-fns/startOfDay';
import { subDays } from 'date-fns/subDays';

export interface ReportDateRange {
  readonly startDate: Date;
  readonly endDate: Date;
}

/** The query parameters in which screens keep their dates. */
export const ReportQueryParam = {
  START_DATE: 'start_date',
  END_DATE: 'end_date',
  DATE: 'date',
  STAT_RANGE_PRESET: 'stat_range_preset',
  DAY: 'day',
  TERM: 'term',
} as const;

/** A change of dates adds a history entry, so that Back returns to the previous dates. */
export const REPORT_NAVIGATION_EXTRAS = { replaceUrl: false } as const;

/** The local day as "YYYY-MM-DD". */
export const formatReportDay = (date: Date): string => formatISO(date, { representation: 'date' });

/**
 * Reads the day of a date text, which has any form that `Date` accepts, such as "2026-05" for a
 * month. A time zone in it doesn't count, because it means a day of the school.
 */
export const parseReportDay = (text: string): Date =>
  /^\d{4}-\d\d(-\d\d|$)/.test(text)
    ? parseISO(text.slice(0, 'yyyy-mm-dd'.length))
    : startOfDay(text.replace(/(GMT|UTC| )[+-]\d{4}|GMT|UTC/, ''));

/** The last seven days and today. */
export function defaultReportRange(today = new Date()): ReportDateRange {
  return { startDate: startOfDay(subDays(today, 7)), endDate: endOfDay(today) };
}

export function dateRangeToQueryParams(
  range?: Partial<ReportDateRange>,
  fallback?: Partial<ReportDateRange>,
) {
  const day = (key: keyof ReportDateRange) =>
    formatReportDay(range?.[key] ?? fallback?.[key] ?? new Date());
  return {
    [ReportQueryParam.START_DATE]: day('startDate'),
    [ReportQueryParam.END_DATE]: day('endDate'),
  };
}

/** Returns whole days. A missing or unreadable parameter falls back to its default. */
export function queryParamsToDateRange(
  params: Readonly<Record<string, unknown>> | undefined,
  defaults: ReportDateRange,
): ReportDateRange {
  const start = parseDay(params?.[ReportQueryParam.START_DATE]) ?? defaults.startDate;
  const end = parseDay(params?.[ReportQueryParam.END_DATE]) ?? defaults.endDate;
  return { startDate: startOfDay(start), endDate: endOfDay(end) };
}

function parseDay(text: unknown): Date | undefined {
  if (typeof text !== 'string' || !/^\d{4}-\d\d-\d\d$/.test(text)) return undefined;
  const date = parseISO(text);
  return isValid(date) ? date : undefined;
}
