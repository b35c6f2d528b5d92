import type { FilterField, FilterValues, FiltersFormData } from './filter-field.ts';

/** The filter as it stands now, or nothing while the other values leave no place for it. */
export function checkForFieldCallback(
  data: FiltersFormData,
  key: string,
  values: FilterValues,
): FilterField | undefined {
  const field = data[key];
  return (typeof field === 'function' ? field(values) : field) ?? undefined;
}

/** The field with its applied value, when that value filters anything that a chip should tell. */
export function checkChipVisibility(
  key: string,
  data: FiltersFormData,
  applied: FilterValues,
): FilterField | undefined {
  const field = checkForFieldCallback(data, key, applied);
  const value = applied[key];
  // A toggle group tells its value itself.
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
