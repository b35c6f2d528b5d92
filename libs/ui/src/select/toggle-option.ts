import type { FormSelectOption } from './form-select-option.ts';

/**
 * Returns the selection after a press on `option`. If only one can be selected, it replaces the
 * previous one.
 */
export function toggleOption<O extends FormSelectOption>(
  chosen: readonly O[],
  option: O,
  multiple: boolean,
): O[] {
  const others = chosen.filter(({ value }) => value !== option.value);
  if (others.length < chosen.length) return others;
  return multiple ? [...others, option] : [option];
}
