import { expect, test } from 'vitest';
import { countFittingTags } from './count-fitting-tags.ts';

test.each([
  ['three on two lines', Array<number>(10).fill(60), 140, 2, 3],
  ['the last tag where "more" would stand', [60, 76], 140, 1, 2],
  ['no tag that leaves no room for "more"', [60, 76, 10], 140, 1, 1],
  ['none that is too wide', [160, 20], 140, 2, 0],
  ['all', [60, 60, 60], 140, 2, 3],
  ['nothing of nothing', [], 140, 2, 0],
])('shows %s', (_, widths, width, maxLines, count) => {
  expect(countFittingTags(widths, width, maxLines)).toBe(count);
});
