import type { OrderBy } from '#generated/common';
import type { StreamFilter } from '#generated/list_stream';
import type { Person } from '../school.ts';
import type { ListSource } from './list-source.ts';
import { comparable, matchesFilter, readField } from './matches-filter.ts';

/** The fields that requests for a page share. A `limit` of 0 requests all items. */
interface PageRequest {
  readonly offset: number;
  readonly limit: number;
  readonly filter?: StreamFilter | undefined;
  readonly orderBy?: Omit<OrderBy, '$typeName'> | undefined;
}

/**
 * Returns one page of a list. The items have the same wrapper as in a live list, and `total` is the
 * number of items on all pages.
 */
export function pageOf<Item>(
  source: ListSource<Item>,
  caller: Person,
  { offset, limit, filter, orderBy }: PageRequest,
) {
  const found = source.find(caller, filter).filter(matchesFilter(filter, caller, source.rules));
  const sorted = orderBy?.direction ? found.toSorted(byField(orderBy)) : found;
  const items = sorted.slice(offset, limit ? offset + limit : undefined).map((item, index) => ({
    itemMetadata: { id: source.idOf(item), index: offset + index },
    item,
  }));
  return { items, total: found.length };
}

const collator = new Intl.Collator('en', { numeric: true });

function byField({ field, direction }: Omit<OrderBy, '$typeName'>) {
  const sign = direction === 'desc' ? -1 : 1;
  return (...items: [unknown, unknown]) => {
    const [a, b] = items.map(item => comparable(readField(item, field) ?? ''));
    const isText = typeof a === 'string' || typeof b === 'string';
    return sign * (isText ? collator.compare(String(a), String(b)) : Number(a) - Number(b));
  };
}
