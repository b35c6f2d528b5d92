import type { StreamFilter } from '#generated/list_stream';
import type { Person } from '../school.ts';
import type { FieldRule } from './matches-filter.ts';

/** Describes the content of a list. Live lists and pages are created from it. */
export interface ListSource<Item> {
  /**
   * Returns the items that the caller may see, in order. It runs after every call, so it must not
   * change anything. The filter is for sources that can't list all items first.
   */
  readonly find: (caller: Person, filter?: StreamFilter) => readonly Item[];
  readonly idOf: (item: Item) => string;
  /**
   * Rules for filter keys that aren't fields of the items, or that don't simply compare a field
   * with the value.
   */
  readonly rules?: Readonly<Record<string, FieldRule<Item>>>;
  /**
   * The number of items that a live list sends at least when the client requests more. Defaults to
   * 20.
   */
  readonly batch?: number;
  /**
   * Returns the index of the first item for a live list that opens in its middle, such as a
   * calendar.
   */
  readonly opensAt?: (items: readonly Item[]) => number;
}
