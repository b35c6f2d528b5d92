import type { FormSelectOption } from '../select/form-select-option.ts';

/**
 * Returns the labels of the selected options in the order of the options, or all labels if none is
 * selected.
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

/** Returns a text such as "A, B, and 2 more". */
export function joinLabels(labels: readonly string[], limit = labels.length): string {
  const more = labels.length - limit;
  const shown = labels.slice(0, limit).join(', ');
  return more > 0 ? `${shown}, and ${more} more` : shown;
}
