import { expect, it } from 'vitest';
import type { FlexTimeActivityInstance } from '#generated/flex_time';
import {
  type MyClassSortColumn,
  type MyClassStudent,
  NO_HISTORY,
  type PastAssignment,
} from './my-class-types.ts';
import { studentSort } from './student-sort.ts';

const student = (personHash: string, firstName: string, lastName: string, status?: string) =>
  ({
    personHash,
    firstName,
    lastName,
    flexTimeActivity: status && { status },
  }) as unknown as MyClassStudent;
const students = [
  student('r', 'Rosa', 'Vargas'),
  student('m', 'Mateo', 'Vargas', 'Tardy'),
  student('e', 'Eli', 'Abbott'),
];

const praise = { assignmentType: 'behavior' } as PastAssignment;
const consequence = { assignmentType: 'consequence' } as PastAssignment;
const histories = new Map([
  ['r', { ...NO_HISTORY, praises: [praise, praise] }],
  ['m', { ...NO_HISTORY, praises: [praise, consequence, consequence] }],
]);
const activity = (name: string) => ({ activity: { name } }) as FlexTimeActivityInstance;
const flexActivities = new Map([
  ['e', activity('Art')],
  ['r', activity('Robotics')],
]);

it.each<[MyClassSortColumn, 'asc' | 'desc' | null, string]>([
  ['firstName', 'asc', 'emr'],
  ['lastName', null, 'emr'],
  ['lastName', 'desc', 'rme'],
  ['checkinPill', 'asc', 'mer'],
  ['flextimePill', 'asc', 'erm'],
  ['flextimeName', 'asc', 'rem'],
  ['praisePill', 'asc', 'rme'],
  ['guidancePill', 'asc', 'emr'],
])('sorts by %s, %s', (column, direction, expected) => {
  const sorted = studentSort(students, { column, direction, histories, flexActivities });
  expect(sorted.map(({ personHash }) => personHash).join('')).toBe(expected);
});
