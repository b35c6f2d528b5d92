import type { ValueOf } from '#domain/type/value-of.ts';
import type { FormSelectOption } from '../select/form-select-option.ts';

/** The kinds of filter, and what each of them holds. */
export const FilterFieldType = {
  /** The value of one option. */
  SINGLE_SELECT: 'single-select',
  /** A list of option values. */
  MULTI_SELECT: 'multi-select',
  /** The value of one option, all of them always in sight. */
  TOGGLE_GROUP: 'toggle-group',
  TEXT: 'text',
  /** A list of user list ids. */
  USER_LIST: 'user-list',
  /** A list of person records. */
  PEOPLE_SEARCH: 'people-search',
} as const;
export type FilterFieldType = ValueOf<typeof FilterFieldType>;

export interface FilterField {
  readonly type: FilterFieldType;
  readonly label: string;
  /** Names the control for tests and analytics, in place of the filter's key. */
  readonly id?: string;
  readonly options?: readonly FormSelectOption[];
  /** What is applied, for features that keep it elsewhere, such as in the address. */
  readonly value?: unknown;
  /** The value that counts as no filter. */
  readonly default?: unknown;
  /** For people: whether phones let several be picked. */
  readonly multiple?: boolean;
  readonly disabled?: boolean;
  readonly enableSearchOnMobile?: boolean;
  readonly selectedItemsToShow?: number;
}

/** The applied filters: the key of each with its value. */
export type FilterValues = Readonly<Record<string, unknown>>;

/** A filter that depends on the others; without a result it is not shown. */
export type DynamicFilterField = (values: FilterValues) => FilterField | null | undefined;

/** The filters of a page, in the order in which they are shown. */
export type FiltersFormData = Readonly<Record<string, FilterField | DynamicFilterField>>;
