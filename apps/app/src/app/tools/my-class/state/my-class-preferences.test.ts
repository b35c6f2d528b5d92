import { expect, it } from 'vitest';
import { toPreferences, withDay } from './my-class-preferences.ts';
import type { MyClassList } from './my-class-types.ts';

const MONDAY = new Date(2026, 4, 11, 9);
const TUESDAY = new Date(2026, 4, 12, 7);

const choir: MyClassList = { value: 7, label: 'Choir', data: null, category: { value: 'myLists' } };
const robotics: MyClassList = {
  value: 7,
  label: 'Robotics',
  data: { checkinReasonId: 30 },
  category: { value: 'todaysFlexActivities' },
};

const FIRST_VISIT = {
  listFilter: [],
  category: 'most_used',
  selectedAction: null,
  hidePictureFilter: false,
  sortColumn: 'lastName',
  pageLayout: 'grid',
  enabledSound: false,
  showBehaviors: true,
  showCheckIn: true,
  showFlexTime: false,
};

it.each([
  [null, {}],
  ['nonsense', {}],
  [
    { category: '', sortColumn: 'age', pageLayout: 3, showBehaviors: false },
    { showBehaviors: false },
  ],
  [{ listFilter: choir }, { listFilter: [choir] }],
  [{ listFilter: [choir, { value: 8 }] }, {}],
  [
    { listFilter: [{ ...choir, value: '7', label: 7 }] },
    { listFilter: [{ ...choir, value: 0, label: '' }] },
  ],
  // The message action isn't restored.
  [{ selectedAction: { value: 0, assignmentType: 'communication' } }, {}],
  [
    { selectedAction: { value: 4, assignmentType: 'hallpass', label: 'Library' } },
    { selectedAction: { value: 4, assignmentType: 'hallpass' } },
  ],
])('reads %j, whatever was stored', (stored, differences) => {
  expect(toPreferences(stored, MONDAY)).toEqual({ ...FIRST_VISIT, ...differences });
});

it("forgets yesterday's activities, and keeps the user lists", () => {
  const stored = { listFilter: withDay([choir, robotics], MONDAY) };
  const labelsOn = (day: Date) => toPreferences(stored, day).listFilter.map(({ label }) => label);
  expect(labelsOn(MONDAY)).toEqual(['Choir', 'Robotics']);
  expect(labelsOn(TUESDAY)).toEqual(['Choir']);
});
