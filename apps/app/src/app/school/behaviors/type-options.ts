import type { FormSelectOption } from '#ui/select/form-select-option.ts';

interface NamedType {
  readonly id: number;
  readonly name: string;
  readonly active: boolean;
}

export const toTypeOption = ({ id, name }: Omit<NamedType, 'active'>) => ({
  label: name,
  value: id,
});

/** Returns the types as options. Inactive types come last, have the label and can't be selected. */
export const activeFirst = (types: readonly NamedType[], label: string): FormSelectOption[] =>
  types
    .toSorted((a, b) => Number(b.active) - Number(a.active))
    .map(type => ({
      ...toTypeOption(type),
      ...(!type.active && { disabled: true, contextLabel: label }),
    }));
