import type { FormSelectOption } from '../select/form-select-option.ts';

/** The category as stored in an option. */
interface GroupedSelectOptionCategory {
  readonly value: unknown;
  readonly label: string;
  readonly icon?: string | undefined;
  readonly iconNamespace?: string | undefined;
  readonly iconColor?: string | undefined;
}

export interface GroupedSelectOption<T = unknown> extends FormSelectOption<T> {
  /** Replaces the label in the list. */
  readonly optionLabel?: string | undefined;
  readonly category?: GroupedSelectOptionCategory | undefined;
  /** Distinguishes options with the same value, such as a user list and an activity. */
  readonly kind?: string | undefined;
  /** Data that the caller attaches to the option. */
  readonly data?: unknown;
}

export interface GroupedSelectCategory extends GroupedSelectOptionCategory {
  readonly disabled?: boolean | undefined;
  readonly items?: readonly GroupedSelectOption[] | undefined;
  /** Fetches the options when they are needed. */
  readonly fetch?: (() => Promise<readonly GroupedSelectOption[]>) | undefined;
  /** The message if `fetch` fails. */
  readonly failedText?: string | undefined;
  readonly openByDefault?: boolean | undefined;
  /**
   * Marks a category that contains everything the search should find. Without such a category, the
   * search covers all of them.
   */
  readonly usedForUserSearch?: boolean | undefined;
}

export const isSameOption = (a: GroupedSelectOption, b: GroupedSelectOption): boolean =>
  a.value === b.value && a.kind === b.kind;
