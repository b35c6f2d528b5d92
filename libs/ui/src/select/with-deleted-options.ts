import { FormSelectMessages } from './form-select-messages.ts';
import type { FormSelectOption } from './form-select-option.ts';

/**
 * Adds options for selected values that are not offered any more. Otherwise nobody finds out why a
 * limit or a filter matches nobody. Call it when the options have loaded.
 */
export function withDeletedOptions(
  options: readonly FormSelectOption[],
  selected: unknown,
  label: string = FormSelectMessages.DELETED,
): readonly FormSelectOption[] {
  const offered = new Set(options.map(({ value }) => value));
  const deleted = [selected].flat().filter(value => value && !offered.has(value));
  return deleted.length ? [...options, ...deleted.map(value => ({ value, label }))] : options;
}
