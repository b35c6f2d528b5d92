import { expect, it } from 'vitest';
import { mergeAudience } from './merge-audience.ts';

// An empty text stands for everybody.
it.each([
  ['both remove somebody', 'abc', 'bc', 'ab', 'b'],
  ['both add somebody', 'a', 'ab', 'ac', 'abc'],
  ['both limit it', '', 'ab', 'bc', 'b'],
  ['one lifts the limit that the other narrows', 'ab', '', 'a', 'a'],
  ['one narrows the limit that the other lifts', 'ab', 'a', '', 'a'],
  ['one lifts the limit that the other widens', 'a', '', 'ab', ''],
  ['together they remove everybody', 'ab', 'a', 'b', 'a'],
  ['they limit it to different people', '', 'a', 'b', 'a'],
])('never lets in whom one of two people excludes: %s', (_, opened, own, current, merged) => {
  const [now, before, typed] = [current, opened, own].map(list => list.split(''));
  expect(mergeAudience(now!, before!, typed!).toSorted().join('')).toBe(merged);
});
