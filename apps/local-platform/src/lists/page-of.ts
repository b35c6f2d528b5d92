import type { OrderBy } from '#generated/common';
import type { StreamFilter } from '#generated/list_stream';
import type { Person } from '../school.ts';
import type { ListSource } from './list-source.ts';
import { comparable, matchesFilter, readField } from './matches-filter.ts';

/** What the requests for a page have in common; `limit` 0 asks for everything. */
interface PageRequest {
  readonly offset: number;
  readonly limit: number;
  readonly filter?: StreamFilter | undefined;
  readonly orderBy?: Omit<OrderBy, '$typeName'> | undefined;
}

/** One page of a list. The items are wrapped as a live list wraps them; `total` counts all pages. */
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
