import { expect, it } from 'vitest';
import { mergeLists } from './merge-lists.ts';

it.each([
  ['adds and removes entries', 'abc', 'abd', 'xabc', 'xabd'],
  ['moves an entry', 'abc', 'cab', 'abcx', 'cabx'],
  ['changes an entry and they move one', 'abc', 'abx', 'bac', 'bax'],
  ['adds the same entry', 'ab', 'abx', 'abxy', 'abxy'],
  ['removes the same entry', 'abc', 'ab', 'abx', 'abx'],
])('keeps the changes of a colleague when the user %s', (_, opened, own, current, merged) => {
  const [now, before, typed] = [current, opened, own].map(list => list.split(''));
  expect(mergeLists(now!, before!, typed!).join('')).toBe(merged);
});

it('recognizes entries by their ID', () => {
  const [art, gym, lab] = ['Art', 'Gym', 'Lab'].map((name, index) => ({ id: index + 1, name }));
  const added = { id: 0, name: 'Pool' };
  const opened = [art!, gym!, lab!];
  // A colleague has renamed the first entry, removed the second and added one.
  const current = [{ id: 1, name: 'Arts' }, lab!, { id: 4, name: 'Hall' }];
  const own = [art!, { id: 2, name: 'Gymnasium' }, added, added];
  const merged = mergeLists(current, opened, own);
  expect(merged.map(({ id, name }) => `${id} ${name}`)).toEqual([
    '1 Arts',
    '4 Hall',
    '0 Gymnasium',
    '0 Pool',
    '0 Pool',
  ]);
  // The answer may have been lost, so that the user tries again.
  const saved = merged.map((entry, index) => ({ ...entry, id: entry.id || index + 5 }));
  expect(mergeLists(saved, opened, own)).toEqual(saved);
});

it('keeps one of two changes to the same record without an ID', () => {
  const [opened, own, current] = ['12:00', '14:00', '10:00'].map(startTime => [{ startTime }]);
  expect(mergeLists(current!, opened!, own!)).toEqual(own);
});
