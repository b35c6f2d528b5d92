import { schoolYearOf } from '#domain/date/school-year-of.ts';

/**
 * Returns a row's school year, such as "2023/2024", if it differs from that of the last dated row
 * above.
 */
export function schoolYearSeparator(dates: readonly (Date | undefined)[], index: number): string {
  const yearOf = (date: Date | undefined) => date && schoolYearOf(date);
  const year = yearOf(dates[index]);
  const before = dates.slice(0, index).findLast(date => date);
  return year === undefined || year === yearOf(before) ? '' : `${year}/${year + 1}`;
}
