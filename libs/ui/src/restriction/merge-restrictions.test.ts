/*
 * Runs mergeRestrictions over a table of three-way merges and compares each result with the
 * expected restriction. Each row holds a title, then the opened, own and current values and the
 * merged result.
 */
import { expect, it } from 'vitest';
import { mergeRestrictions } from './merge-restrictions.ts';
import type { RestrictionValue } from './restriction-kinds.ts';

/**
 * The ID stands in both fields because a merged list is written with the two together.
 */
const people = (listId: number) => ({ membershipListId: listId, membershipList: { listId } });

it.each<[string, ...(RestrictionValue | undefined)[]]>([
  [
    'both remove a grade',
    { grades: ['6', '7', '8'] },
    { grades: ['7', '8'] },
    { grades: ['6', '7'] },
    { grades: ['7'] },
  ],
  [
    'one lifts what the other narrows',
    { id: 3, grades: ['6', '7'] },
    { id: 3 },
    { id: 3, grades: ['6'] },
    { id: 3, grades: ['6'] },
  ],
  ['one adds a list that the other leaves alone', people(1), people(2), people(1), people(2)],
  ['one lifts what the other replaces', { grades: ['6'] }, undefined, people(2), people(2)],
  // The form refuses several kinds.
  [
    'they choose different kinds',
    undefined,
    { roles: ['STUDENT'] },
    { grades: ['6'] },
    { roles: ['STUDENT'], grades: ['6'] },
  ],
])('lets nobody pass whom one of two people excludes: %s', (_, opened, own, current, merged) => {
  // The rows begin with the opened value, but the function takes the current one first.
  expect(mergeRestrictions(current, opened, own)).toEqual(merged);
});
