import { effect, inject } from '@angular/core';
import { pluralize } from '../text/format-count.ts';
import { Announcer } from './announcer.ts';

interface Results {
  /** Everything that the user searches and filters by. */
  readonly filter: unknown;
  /** Undefined if nothing has been searched yet. */
  readonly count: number | undefined;
}

/**
 * Says the number of results whenever a search or a filter has changed it, but not when rows come or go
 * by themselves. `read` returns undefined while the results are loading.
 */
export function announceResults(read: () => Results | undefined): void {
  const announcer = inject(Announcer);
  let before: Results | undefined;
  effect(() => {
    const now = read();
    if (!now) return;
    const { filter, count } = now;
    const isNews = before && before.filter !== filter && before.count !== count;
    if (isNews && count !== undefined) {
      announcer.say(pluralize(count, 'result', 'results'), 'results');
    }
    before = now;
  });
}
