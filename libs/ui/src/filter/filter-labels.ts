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

/** "A, B, and 2 more" */
export function joinLabels(labels: readonly string[], limit = labels.length): string {
  const more = labels.length - limit;
  const shown = labels.slice(0, limit).join(', ');
  return more > 0 ? `${shown}, and ${more} more` : shown;
}
