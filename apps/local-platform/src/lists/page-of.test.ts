/*
 * Checks filtering, sorting and paging together by requesting pages from small fixed lists. The
 * table of filters runs against four events whose expected IDs are given in list order, and the
 * later tests cover the order of items and the cut of the page. The time is frozen, because some
 * filters compare with the present.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { type FilterObject, toStreamFilter } from '#wire/live-list/to-stream-filter.ts';
import type { Person } from '../school.ts';
import { pageOf } from './page-of.ts';

const caller = { hash: 'clara' } as Person;
const noon = new Date(2026, 4, 12, 12);
/**
 * Turns an hour of that day into a timestamp: `at(8)` is four hours before noon.
 */
const at = (hour: number) => noon.getTime() + (hour - 12) * 3_600_000;

/**
 * The last event has no start and no seats, which shows how missing and zero values are treated.
 */
const events = [
  {
    id: 'trip',
    group: 'g7',
    tags: ['bus', 'art'],
    isOpen: true,
    seats: 40,
    data: { start: at(8) },
  },
  { id: 'concert', group: 'all', tags: [], isOpen: true, seats: 126, data: { start: at(12) } },
  { id: 'evening', group: 'g8', tags: ['art'], isOpen: false, seats: 9, data: { start: at(17) } },
  { id: 'someday', group: 'g8', tags: [], isOpen: false, seats: 0, data: {} },
];
/**
 * The query rule searches the ID, as the events have no field named "query".
 */
const source = {
  find: () => events,
  idOf: ({ id }: (typeof events)[number]) => id,
  rules: { query: ({ id }: (typeof events)[number], text: unknown) => id.includes(String(text)) },
};

// The concert starts at exactly this moment, so "lteNow" must find it and "gtNow" must not.
beforeEach(() => vi.useFakeTimers({ now: noon }));
afterEach(() => vi.useRealTimers());

it.each<[string, FilterObject]>([
  ['trip concert evening someday', {}],
  ['trip evening someday', { group: 'g7,g8' }],
  ['evening someday', { group: '', isOpen: false }],
  ['evening', { tags: 'art', seats: 9 }],
  ['concert evening someday', { query: 'e' }],
  ['trip concert someday', { 'data.start': { op: { case: 'lteNow', value: {} } } }],
  ['evening', { 'data.start': { op: { case: 'gtNow', value: {} } } }],
  ['concert evening someday', { 'data.start': { op: { case: 'falsyOrGteNow', value: {} } } }],
  ['evening someday', { seats: { op: { case: 'ltValue', value: { value: { int32Value: 40 } } } } }],
  [
    'concert someday',
    { seats: { op: { case: 'falsyOrGtValue', value: { value: { uint64Value: 40n } } } } },
  ],
  ['trip', { tags: { op: { case: 'includes', value: { value: [{ stringValue: 'bus' }] } } } }],
  [
    'trip concert',
    {
      'data.start': {
        op: {
          case: 'withinInclusiveValue',
          value: { startValue: { doubleValue: at(8) }, endValue: { doubleValue: at(12) } },
        },
      },
    },
  ],
])('finds "%s"', (expected, filter) => {
  // An offset and a limit of 0 request everything, so only the filter decides.
  const page = pageOf(source, caller, { offset: 0, limit: 0, filter: toStreamFilter(filter) });
  expect(page.items.map(({ itemMetadata }) => itemMetadata.id).join(' ')).toBe(expected);
});

it('sorts before it cuts the page out', () => {
  // By seats the order is 126, 40, 9, 0. Skipping one and taking two leaves 40 and 9, whose
  // indexes count from the start of the whole list.
  const orderBy = { field: 'seats', direction: 'desc' };
  const { items, total } = pageOf(source, caller, { offset: 1, limit: 2, orderBy });
  expect(items).toEqual([
    { itemMetadata: { id: 'trip', index: 1 }, item: events[0] },
    { itemMetadata: { id: 'evening', index: 2 }, item: events[2] },
  ]);
  expect(total).toBe(4);
});

it('sorts numbers by their value, also below zero and with fractions', () => {
  // Numeric collation of texts would ignore the minus sign and put 1.5 before 1.25, since it
  // compares 5 with 25. The IDs don't matter here.
  const balances = { find: () => [-5, 1.5, -10, 1.25].map(points => ({ points })), idOf: () => '' };
  const orderBy = { field: 'points', direction: 'asc' };
  const { items } = pageOf(balances, caller, { offset: 0, limit: 0, orderBy });
  expect(items.map(({ item }) => item.points)).toEqual([-10, -5, 1.25, 1.5]);
});
