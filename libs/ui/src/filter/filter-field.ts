import type { ValueOf } from '#domain/type/value-of.ts';
import type { FormSelectOption } from '../select/form-select-option.ts';

/** The kinds of filters. The comments describe their values. */
export const FilterFieldType = {
  /** The value of one option. */
  SINGLE_SELECT: 'single-select',
  /** A list of option values. */
  MULTI_SELECT: 'multi-select',
  /** The value of one option. All options are always visible. */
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
  /** Whether the options are still loading. */
  readonly loading?: boolean;
  /** The applied value, for features that store it elsewhere, such as in the URL. */
  readonly value?: unknown;
  /** The value that means "no filter". */
  readonly default?: unknown;
  /** For people filters: whether phones allow several people. */
  readonly multiple?: boolean;
  readonly disabled?: boolean;
  readonly enableSearchOnMobile?: boolean;
  readonly selectedItemsToShow?: number;
}

/** The applied filters: their values by key. */
export type FilterValues = Readonly<Record<string, unknown>>;

/** A filter that depends on the other values. It is hidden if the function returns nothing. */
export type DynamicFilterField = (values: FilterValues) => FilterField | null | undefined;

/** The filters of a page, in the order in which they are shown. */
export type FiltersFormData = Readonly<Record<string, FilterField | DynamicFilterField>>;
