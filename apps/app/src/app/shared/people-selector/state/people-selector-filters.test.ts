import { expect, it } from 'vitest';
import { NO_FILTERS, narrowList } from './people-selector-filters.ts';

it.each(['lucia', 'LUCÍA', 'lopez', 'garcia-l'])('"%s" finds Lucía García-López', keywords => {
  const people = ['Lucía García-López', 'Noor Al-Sayed'].map(displayName => ({
    personHash: displayName,
    displayName,
  }));
  expect(narrowList(people, { ...NO_FILTERS, keywords })).toEqual([people[0]]);
});
