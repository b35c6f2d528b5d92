/*
 * Checks how many tags fit a budget of letters.
 */
import { expect, it } from 'vitest';
import { fitTags } from './photo-tags-service.ts';

// With a budget of 70 the sums are 30, 60 and 90, so the third tag is hidden. A tag without text
// counts as hidden too.
it.each([
  [[30, 30, 30], 70, [2, 1]],
  [[30, 30, 30], 100, [3, 0]],
  [[0, 30], 70, [1, 1]],
  [[], 70, [0, 0]],
])('of tags with %j letters, a budget of %i shows and hides %j', (lengths, budget, counts) => {
  const tags = lengths.map(length => ({ text: 'x'.repeat(length) }));
  const { visible, hidden } = fitTags(tags, budget);
  expect([visible.length, hidden]).toEqual(counts);
});
