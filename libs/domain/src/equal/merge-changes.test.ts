import { expect, it } from 'vitest';
import { mergeAudience } from './merge-audience.ts';
import { byPart, mergeAttempts, mergeChanges } from './merge-changes.ts';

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

const loaded = {
  archive: false,
  parents: ['mum'],
  roles: [] as readonly string[],
  days: [{ id: 1, day: 4 }],
};
const mistake = { archive: true, parents: ['mum', 'stranger'], roles: ['STAFF'] };
const sent = { ...loaded, ...mistake, days: [...loaded.days, { id: 0, day: 5 }] };
const corrected = { ...loaded, parents: ['mum', 'dad'], days: [...loaded.days, { id: 0, day: 6 }] };

it.each([
  ['none', loaded, 0],
  ['the first', { ...sent, days: [...loaded.days, { id: 2, day: 5 }] }, 0],
  ['the second', { ...corrected, days: [...loaded.days, { id: 2, day: 6 }] }, 2],
])('saves a correction if %s of the attempts without an answer has arrived', (_, current, id) => {
  const merge = (now: typeof loaded, before: typeof loaded, own: typeof loaded) =>
    mergeChanges(now, before, own, { roles: mergeAudience });
  const colleagues = { ...current, parents: ['aunt', ...current.parents], note: 'Asthma' };
  const merged = mergeAttempts(colleagues, [loaded, sent, corrected, corrected], merge);
  expect(merged).toEqual({
    ...corrected,
    parents: ['aunt', 'mum', 'dad'],
    days: [...loaded.days, { id, day: 6 }],
    note: 'Asthma',
  });
});

it.each([
  { own: [], merged: [] },
  { own: [{ id: 1, day: 6 }], merged: [{ id: 0, day: 6 }] },
])('saves $merged after a colleague has removed an entry that was sent', ({ own, merged }) => {
  const versions = [[{ id: 1, day: 4 }], [{ id: 1, day: 5 }], own].map(days => ({ days }));
  expect(mergeAttempts({ days: [] }, versions)).toEqual({ days: merged });
});
