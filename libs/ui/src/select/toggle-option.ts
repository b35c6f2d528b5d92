import type { FormSelectOption } from './form-select-option.ts';

/** What is chosen after a press on `option`; a single choice gives way to the next. */
export function toggleOption<O extends FormSelectOption>(
  chosen: readonly O[],
  option: O,
  multiple: boolean,
): O[] {
  const others = chosen.filter(({ value }) => value !== option.value);
  if (others.length < chosen.length) return others;
  return multiple ? [...others, option] : [option];
}
