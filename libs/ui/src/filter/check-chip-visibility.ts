import { withDeletedOptions } from '../select/with-deleted-options.ts';
import type { FilterField, FilterValues, FiltersFormData } from './filter-field.ts';

/**
 * Returns the filter's field for the current values, or undefined if the other values exclude it.
 * Its options include those that are selected but deleted.
 */
export function checkForFieldCallback(
  data: FiltersFormData,
  key: string,
  values: FilterValues,
): FilterField | undefined {
  const given = data[key];
  const field = typeof given === 'function' ? given(values) : given;
  return field ? withDeletedValues(field, values[key]) : undefined;
}

/** Options that are still loading stay empty. */
export const withDeletedValues = <F extends FilterField>(field: F, value: unknown): F =>
  field.options?.length && field.type !== 'toggle-group'
    ? { ...field, options: withDeletedOptions(field.options, value) }
    : field;

/** Returns the field with its applied value, if a chip should show it. */
export function checkChipVisibility(
  key: string,
  data: FiltersFormData,
  applied: FilterValues,
): FilterField | undefined {
  const field = checkForFieldCallback(data, key, applied);
  const value = applied[key];
  // A toggle group shows its value itself.
  if (!field || !value || field.type === 'toggle-group') return undefined;
  const isDefault = Array.isArray(value)
    ? isSameSet(value, Array.isArray(field.default) ? field.default : [])
    : value === field.default;
  return isDefault ? undefined : { ...field, value };
}

function isSameSet(one: readonly unknown[], other: readonly unknown[]): boolean {
  const set = new Set(other);
  return new Set(one).size === set.size && one.every(value => set.has(value));
}
