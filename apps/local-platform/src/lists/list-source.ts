import type { StreamFilter } from '#generated/list_stream';
import type { Person } from '../school.ts';
import type { FieldRule } from './matches-filter.ts';

/** What a list consists of; live lists and pages are made from it. */
export interface ListSource<Item> {
  /**
   * The items that the caller may see, in order. Runs after every call, so it must change nothing. The
   * filter is for sources that cannot list everything first.
   */
  readonly find: (caller: Person, filter?: StreamFilter) => readonly Item[];
  readonly idOf: (item: Item) => string;
  /** Filter keys that name no field of the items, or mean more than being equal to it. */
  readonly rules?: Readonly<Record<string, FieldRule<Item>>>;
  /** How many items a live list sends when more are asked for. Defaults to 20. */
  readonly batch?: number;
  /** The first item of a live list that opens in its middle, as a calendar does on today. */
  readonly opensAt?: (items: readonly Item[]) => number;
}
