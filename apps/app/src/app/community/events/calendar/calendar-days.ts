import {
  addDays,
  addMonths,
  eachDayOfInterval,
  eachMonthOfInterval,
  eachYearOfInterval,
  endOfMonth,
  endOfWeek,
  endOfYear,
  format,
  isSameMonth,
  isWeekend,
  startOfMonth,
  startOfWeek,
  startOfYear,
} from 'date-fns';

export type CalendarView = 'month' | 'week';
/** The periods that a title can show and that its arrows move by. */
export type CalendarPeriod = CalendarView | 'day';

/** Returns the complete weeks of a month, from Sunday to Saturday, or only the week of the date. */
export function weeksAround(date: Date, view: CalendarView, excludeWeekend = false): Date[][] {
  const isMonth = view === 'month';
  const days = eachDayOfInterval({
    start: startOfWeek(isMonth ? startOfMonth(date) : date),
    end: endOfWeek(isMonth ? endOfMonth(date) : date),
  });
  const weeks = Array.from({ length: days.length / 7 }, (_, week) =>
    days.slice(week * 7, week * 7 + 7).filter(day => !excludeWeekend || !isWeekend(day)),
  );
  // Without weekends, a month that starts on a Saturday would have an empty first week.
  return weeks.filter(week => !isMonth || week.some(day => isSameMonth(day, date)));
}

/** The number of years on one page of the year selection. */
export const YEARS_PER_PAGE = 24;

export const monthsOfYear = (date: Date): Date[] =>
  eachMonthOfInterval({ start: startOfYear(date), end: endOfYear(date) });

export function yearsAround(date: Date): Date[] {
  const first = date.getFullYear() - (date.getFullYear() % YEARS_PER_PAGE);
  return eachYearOfInterval({
    start: new Date(first, 0),
    end: new Date(first + YEARS_PER_PAGE - 1, 0),
  });
}

/**
 * Returns a text such as "May 2026", "May 10 - 16 2026", "Mar 31 - Apr 6 2024" or "Sun, March 3,
 * 2024".
 */
export function periodTitle(date: Date, period: CalendarPeriod, excludeWeekend = false): string {
  if (period === 'month') return format(date, 'MMMM yyyy');
  if (period === 'day') return format(date, 'EEE, MMMM d, yyyy');
  const inset = excludeWeekend ? 1 : 0;
  const first = addDays(startOfWeek(date), inset);
  const last = addDays(startOfWeek(date), 6 - inset);
  return isSameMonth(first, last)
    ? `${format(first, 'MMMM d')} - ${format(last, 'd yyyy')}`
    : `${format(first, 'MMM d')} - ${format(last, 'MMM d yyyy')}`;
}

export const stepPeriod = (date: Date, period: CalendarPeriod, direction: 1 | -1): Date =>
  period === 'month'
    ? addMonths(date, direction)
    : addDays(date, period === 'week' ? direction * 7 : direction);

/** Returns the day as it appears in URLs, such as "2026-5-1". */
export const dayParam = (day: Date): string => format(day, 'yyyy-M-d');

export function fromDayParam(text: string | undefined): Date | undefined {
  const parts = /^(\d{4})-(\d{1,2})-(\d{1,2})$/.exec(text ?? '');
  return parts ? new Date(Number(parts[1]), Number(parts[2]) - 1, Number(parts[3])) : undefined;
}
