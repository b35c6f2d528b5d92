import { type Signal, effect, inject, untracked } from '@angular/core';
import { QueryParamService } from '#app/core/query-params/query-param-service.ts';
import { toLists } from './my-class-preferences.ts';
import type { MyClassList } from './my-class-types.ts';

/**
 * The lists in the URL replace the stored ones once. If they stayed in the URL, every reload would
 * do so again.
 */
export function takeListsFromUrl(
  isLoaded: Signal<boolean>,
  take: (lists: readonly MyClassList[]) => void,
): void {
  const queryParams = inject(QueryParamService);
  const params = queryParams.useQueryParams({ lists: [] as unknown[] });
  effect(() => {
    const lists = toLists(params().lists);
    if (!lists.length || !isLoaded()) return;
    untracked(() => {
      take(lists);
      void queryParams.updateQueryParams({ lists: null }, { replaceUrl: true });
    });
  });
}
