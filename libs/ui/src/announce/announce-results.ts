import { effect, inject } from '@angular/core';
import { pluralize } from '../text/format-count.ts';
import { Announcer } from './announcer.ts';

interface Results {
  /** Everything that the user searches and filters by. */
  readonly filter: unknown;
  /** Undefined if nothing has been searched yet. */
  readonly count: number | undefined;
  /** Whether the count is still that of an earlier filter, or unknown because of a failure. */
  readonly isPending: boolean;
}

/**
 * Says the number of results whenever a search or a filter has changed it, but not when rows come or go
 * by themselves.
 */
export function announceResults(read: () => Results): void {
  const announcer = inject(Announcer);
  let before: Pick<Results, 'filter' | 'count'> | undefined;
  effect(() => {
    const { filter, count, isPending } = read();
    // The user may search before the first results have loaded.
    before ??= { filter, count: undefined };
    if (isPending) return;
    const isNews = before.filter !== filter && before.count !== count;
    if (isNews && count !== undefined) {
      announcer.say(pluralize(count, 'result', 'results'), 'results');
    }
    before = { filter, count };
  });
}
