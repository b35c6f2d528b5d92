import type { FormSelectOption } from '../select/form-select-option.ts';

/** The labels of the selected options, in the order of the options; all without a selection. */
export function getLabelsFromOptions(
  options: readonly FormSelectOption[],
  selected?: readonly unknown[],
): string[] {
  return options
    .filter(({ value }) => !selected || selected.includes(value))
    .map(({ label }) => label)
    .filter(Boolean);
}
