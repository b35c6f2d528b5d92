const MONTHS = ['jan', 'feb', 'mar', 'apr', 'may', 'jun', 'jul', 'aug', 'sep', 'oct', 'nov', 'dec'];

const FORMS = [
  /^(?<year>\d{4})[-/.](?<month>\d\d?)[-/.](?<day>\d\d?)(?:[T ].*)?$/,
  /^(?<month>\d\d?)[-/](?<day>\d\d?)[-/](?<year>\d{4}|\d\d)(?: .*)?$/,
  /^(?<day>\d\d?)\.(?<month>\d\d?)\.(?<year>\d{4})$/,
  /^(?<month>[a-z]{3})[a-z.]* (?<day>\d\d?),? (?<year>\d{4})$/i,
  /^(?<day>\d\d?)[- ](?<month>[a-z]{3})[a-z.]*[- ](?<year>\d{4}|\d\d)$/i,
];

/**
 * Returns the day in a text as local midnight, and ignores any time and time zone after it.
 * "3/5/13" is in March, and a year with two digits lies in the past.
 */
export function parseCalendarDay(text: string): Date | undefined {
  const parts = FORMS.find(form => form.test(text))?.exec(text)?.groups;
  if (!parts) return undefined;
  const { year = '', month = '', day = '' } = parts;
  const thisYear = new Date().getFullYear();
  const fullYear = year.length === 2 ? thisYear - ((thisYear - Number(year)) % 100) : Number(year);
  const monthIndex = /\d/.test(month) ? Number(month) - 1 : MONTHS.indexOf(month.toLowerCase());
  const date = new Date(fullYear, monthIndex, Number(day));
  // The `Date` constructor turns a date that doesn't exist, such as February 30, into a later one.
  return date.getMonth() === monthIndex && date.getFullYear() === fullYear ? date : undefined;
}
