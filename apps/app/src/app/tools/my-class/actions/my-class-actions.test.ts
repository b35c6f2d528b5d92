import { expect, it } from 'vitest';
import type { MyClassListCounts, MyClassTypeLists } from '../state/my-class-types.ts';
import { toTypeGroups, withMostUsed } from './my-class-actions.ts';

const record = (id: number, name: string, count: number, more = {}) => ({
  id,
  name,
  count,
  active: true,
  ...more,
});
const types = {
  hallpass: [record(1, 'Library', 5), record(2, 'Locker', 0), record(3, 'Office', 5)],
  behavior: [
    record(1, 'Kindness', 7, { categoryId: 0 }),
    record(2, 'Forgotten', 90, { categoryId: 0, active: false }),
    record(3, 'Off task', 1, { categoryId: 1 }),
  ],
  consequence: [],
  check_in: [],
} as unknown as MyClassTypeLists;
const NOTHING_ELSE = {
  includeDirectMessage: false,
  includeFlexTime: false,
  includeFlexTimeCheckin: false,
};

const summary = (groups: ReturnType<typeof withMostUsed>) =>
  Object.fromEntries(groups.map(({ value, items }) => [value, items.map(({ label }) => label)]));

it('offers the active types by kind, and in front those that are used most', () => {
  const groups = withMostUsed(toTypeGroups(types, NOTHING_ELSE), undefined);
  expect(summary(groups)).toEqual({
    most_used: ['Kindness', 'Library', 'Office', 'Off task'],
    most_used_by_list: [],
    hallpass: ['Library', 'Office', 'Locker'],
    praise: ['Kindness'],
    guidance: ['Off task'],
  });
});

it('counts the uses with a list by kind, since types of different kinds share IDs', () => {
  const none = new Map<number, number>();
  const counts: MyClassListCounts = {
    hallpass: new Map([[2, 4]]),
    behavior: new Map([[1, 6]]),
    consequence: none,
    check_in: none,
  };
  const groups = withMostUsed(toTypeGroups(types, NOTHING_ELSE), counts);
  expect(groups[1]!.items.map(({ label, count }) => [label, count])).toEqual([
    ['Kindness', 6],
    ['Locker', 4],
  ]);
});

it.each([true, false])('checks in to a flex activity only from its list (%s)', isActivity => {
  const offers = { ...NOTHING_ELSE, includeFlexTime: true, includeFlexTimeCheckin: isActivity };
  const flexTime = toTypeGroups(types, offers).find(({ value }) => value === 'flex_time')!;
  const [checkIn, ...others] = flexTime.items;
  expect(checkIn).toMatchObject({ label: 'Check in', disabled: !isActivity });
  expect(others.some(({ disabled }) => disabled)).toBe(false);
});
