import { expect, it } from 'vitest';
import { byPart, mergeChanges } from './merge-changes.ts';

it('keeps what colleagues have changed in other parts of a composite field', () => {
  const opened = {
    name: 'Tardies',
    filters: { reason: [1], grade: [6, 7], role: [2] },
    days: [1, 2],
  };
  const current = { ...opened, filters: { reason: [3], grade: [6], role: [2] }, days: [1] };
  const typed = { ...opened, filters: { reason: [1], grade: [7] }, days: [1, 2, 3] };
  expect(mergeChanges(current, opened, typed, { filters: byPart })).toEqual({
    name: 'Tardies',
    filters: { reason: [3], grade: [7] },
    days: [1, 3],
  });
});
