import type { FormSelectOption } from '../select/form-select-option.ts';

/** The group of an option, as the option carries it. */
interface GroupedSelectOptionCategory {
  readonly value: unknown;
  readonly label: string;
  readonly icon?: string | undefined;
  readonly iconNamespace?: string | undefined;
  readonly iconColor?: string | undefined;
}

export interface GroupedSelectOption<T = unknown> extends FormSelectOption<T> {
  /** Shown in the list in place of the label. */
  readonly optionLabel?: string | undefined;
  readonly category?: GroupedSelectOptionCategory | undefined;
  /** Tells apart options of equal value, such as a user list and an activity. */
  readonly kind?: string | undefined;
  /** What the caller keeps with the option. */
  readonly data?: unknown;
}

export interface GroupedSelectCategory extends GroupedSelectOptionCategory {
  readonly disabled?: boolean | undefined;
  readonly items?: readonly GroupedSelectOption[] | undefined;
  /** Gets the options once they are needed. */
  readonly fetch?: (() => Promise<readonly GroupedSelectOption[]>) | undefined;
  /** Says that `fetch` has failed. */
  readonly failedText?: string | undefined;
  readonly openByDefault?: boolean | undefined;
  /** Holds all that a search should find; without such a category it looks into each. */
  readonly usedForUserSearch?: boolean | undefined;
}

export const isSameOption = (a: GroupedSelectOption, b: GroupedSelectOption): boolean =>
  a.value === b.value && a.kind === b.kind;
