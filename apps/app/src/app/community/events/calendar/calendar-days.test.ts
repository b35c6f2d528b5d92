import { afterEach, expect, it, vi } from 'vitest';
import { create } from '@bufbuild/protobuf';
import { ShortEventCardViewSchema } from '#generated/content_view';
import {
  dayParam,
  fromDayParam,
  monthsOfYear,
  periodTitle,
  stepPeriod,
  weeksAround,
  yearsAround,
} from './calendar-days.ts';
import { dayClasses, toEventCalendarDays } from './event-calendar-day.ts';
import { toFilterObject } from './events-stream-service.ts';
import {
  getEventDisplayTime,
  itemsByDay,
  toScheduleItems,
  withDefaults,
} from './schedule-items.ts';

afterEach(() => vi.unstubAllEnvs());

it.each([
  ['month', new Date(2024, 2, 31), false, 'March 2024'],
  ['week', new Date(2024, 2, 5), false, 'March 3 - 9 2024'],
  ['week', new Date(2024, 3, 2), false, 'Mar 31 - Apr 6 2024'],
  ['week', new Date(2024, 2, 31), true, 'April 1 - 5 2024'],
  ['day', new Date(2024, 2, 3), false, 'Sun, March 3, 2024'],
] as const)('names the %s of %s (without weekends: %s)', (view, date, excludeWeekend, title) =>
  expect(periodTitle(date, view, excludeWeekend)).toBe(title),
);

it('shows whole weeks, and none that has no day of the month', () => {
  const days = (excludeWeekend: boolean) =>
    weeksAround(new Date(2026, 7, 10), 'month', excludeWeekend).map(week => week.map(dayParam));
  // August 2026 starts on a Saturday.
  expect(days(false)[0]).toEqual(
    [26, 27, 28, 29, 30, 31].map(day => `2026-7-${day}`).concat('2026-8-1'),
  );
  expect(days(true)[0]).toEqual([3, 4, 5, 6, 7].map(day => `2026-8-${day}`));
  expect(fromDayParam('2026-8-7')).toEqual(new Date(2026, 7, 7));
  expect(fromDayParam('soon')).toBeUndefined();
});

it('steps by months, weeks and days, and offers the months and years around', () => {
  const date = new Date(2026, 0, 31);
  const steps = (['month', 'week', 'day'] as const).map(one => dayParam(stepPeriod(date, one, 1)));
  expect(steps).toEqual(['2026-2-28', '2026-2-7', '2026-2-1']);
  expect(monthsOfYear(date).map(dayParam).slice(10)).toEqual(['2026-11-1', '2026-12-1']);
  expect(yearsAround(date).map(year => year.getFullYear())).toEqual(
    Array.from({ length: 24 }, (_, index) => 2016 + index),
  );
});

it('gives an item without color one of the palette, and one without texts a note', () => {
  const date = { start: new Date(2026, 4, 12, 9) };
  const items = [
    { key: 'a', date },
    { key: 'b', title: 'Fair', color: '#123456', date },
    { key: 'c', description: 'Bring a hat', date },
  ];
  expect(items.map(withDefaults)).toMatchObject([
    { color: '#4dc4ce', title: '', description: '(no text)' },
    { color: '#123456', title: 'Fair', description: '' },
    { color: '#8ece4d', title: '', description: 'Bring a hat' },
  ]);
});

it('asks for one period only, however many are given', () => {
  const [start, end] = [new Date(2026, 2, 1), new Date(2026, 3, 1)];
  const asked = (filter: Parameters<typeof toFilterObject>[0]) =>
    toFilterObject(filter)['templateData.startTimestamp'];
  const dates = { beforeDate: end, afterDate: start };
  expect(asked({ dateRange: { start, end }, ...dates })).toMatchObject({
    op: { case: 'withinInclusiveValue', value: { startValue: { doubleValue: start.getTime() } } },
  });
  expect(asked(dates)).toMatchObject({ op: { case: 'ltValue' } });
  expect(asked({ afterDate: start })).toMatchObject({ op: { case: 'gteValue' } });
  expect(toFilterObject({ groupHashes: [] })).toMatchObject({ groupHashes: '' });
});

// The clocks change on 8 March in New York and on 29 March in Berlin.
it.each([
  ['America/New_York', 8],
  ['Europe/Berlin', 29],
])('puts events on their days in %s', (zone, sunday) => {
  vi.stubEnv('TZ', zone);
  const at = (day: number, hour = 0) => new Date(2026, 2, sunday + day, hour);
  const record = (contentContext: string, start: Date, end: Date | null, allDay = false) => ({
    contentContext,
    title: contentContext,
    start,
    end,
    allDay,
    shortCard: create(ShortEventCardViewSchema),
  });
  const items = toScheduleItems([
    record('from last week to Monday', at(-3), at(2), true),
    record('Sunday', at(0, 9), at(0, 10)),
    record('until midnight', at(6, 20), at(7)),
    record('next week', at(7, 9), null),
  ]);
  const [week] = weeksAround(at(3), 'week');
  const byDay = itemsByDay(items, week!);
  expect(week!.map(day => byDay.get(day.getTime())!.map(({ key }) => key))).toEqual([
    ['from last week to Monday', 'Sunday'],
    ['from last week to Monday'],
    ...[[], [], [], []],
    ['until midnight'],
  ]);
  expect(items.map(({ date }) => getEventDisplayTime(date))).toEqual([
    'All Day',
    '9:00 am - 10:00 am',
    '8:00 pm - 12:00 am',
    '9:00 am',
  ]);
});

it('marks every day of an event, also in the next month, and not a year later', () => {
  const event = (start: Date, end: Date, going: boolean, checkedIn = false) => ({
    going,
    checkedIn,
    eventCategory: '',
    date: BigInt(start.getTime()),
    endDate: BigInt(end.getTime()),
  });
  const marks = toEventCalendarDays([
    event(new Date(2026, 4, 30, 9), new Date(2026, 5, 2, 12), false),
    event(new Date(2026, 5, 1, 9), new Date(2026, 5, 1, 12), true),
  ] as never);
  const classes = (year: number, month: number, day: number) =>
    dayClasses(new Date(year, month, day), marks, new Date(2026, 5, 2));
  expect([
    classes(2026, 4, 30),
    classes(2026, 5, 1),
    classes(2026, 5, 2),
    classes(2026, 5, 3),
    classes(2027, 5, 1),
  ]).toEqual(['selected past', 'selected going past', 'selected today', '', '']);
});
