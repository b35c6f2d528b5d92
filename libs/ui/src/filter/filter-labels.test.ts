/*
 * Tests how selected options become a short text, and when an applied filter gets a chip.
 */
import { expect, it } from 'vitest';
import { checkChipVisibility } from './check-chip-visibility.ts';
import type { FiltersFormData } from './filter-field.ts';
import { joinLabels } from '../text/join-labels.ts';
import { getLabelsFromOptions } from './filter-labels.ts';

/**
 * Each value is the option's index, so 2 is the option with the empty label. It is left out of the
 * text and the count: all five selected give "A, B, and 2 more".
 */
const options = ['A', 'B', '', 'C', 'D'].map((label, value) => ({ label, value }));

it.each([
  [[4, 3, 2, 1, 0], 2, 'A, B, and 2 more'],
  [[1, 0], 1, 'A, and 1 more'],
  [[1, 0], 2, 'A, B'],
  [[3], undefined, 'C'],
])('puts the options %j into words', (selected, limit, text) => {
  expect(joinLabels(getLabelsFromOptions(options, selected), limit)).toBe(text);
});

// The order of a list doesn't matter, so [8, 7] equals the default [7, 8]. Without a default, an
// empty list counts as unchanged.
it.each([
  ['grade', [8, 7], false],
  ['grade', [7, 8, 9], true],
  ['role', [], false],
  ['role', 0, false],
  ['role', 5, true],
  ['title', '', false],
  ['title', 'Lab', true],
  ['view', 'mine', false],
  ['depends', 'x', false],
  ['unknown', 'x', false],
])('shows a chip for %s %j: %s', (key, value, shown) => {
  const data: FiltersFormData = {
    grade: { type: 'multi-select', label: 'Grade', default: [7, 8] },
    role: { type: 'single-select', label: 'Role' },
    title: { type: 'text', label: 'Title' },
    view: { type: 'toggle-group', label: 'View' },
    // Only the tested key has a value, so `role` is missing here and the field stays hidden.
    depends: ({ role }) => (role ? { type: 'text', label: 'Depends' } : null),
  };
  expect(checkChipVisibility(key, data, { [key]: value })?.value).toBe(shown ? value : undefined);
});
