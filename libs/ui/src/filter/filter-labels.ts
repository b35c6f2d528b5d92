import type { FormSelectOption } from '../select/form-select-option.ts';

/**
 * Returns the labels of the selected options in the order of the options, or all labels if
 * `selected` is missing.
 */
export function getLabelsFromOptions(
  options: readonly FormSelectOption[],
  selected?: readonly unknown[],
): string[] {
  return options
    .filter(({ value }) => !selected || selected.includes(value))
    .map(({ label }) => label)
    .filter(Boolean);
}
