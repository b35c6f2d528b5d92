import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { createPagedDataSource } from '#ui/list/create-paged-data-source.ts';
import { RootService } from '#app/core/loading/root-service.ts';
import { onFeedsUpdate } from './on-feeds-update.ts';

/**
 * A paged list that reloads when content is added or changed, and when the user pulls the page
 * down. Deleting content reloads all lists anyway.
 */
export const injectContentList: typeof createPagedDataSource = options => {
  const source = createPagedDataSource(options);
  const restart = () => void source.restart();
  onFeedsUpdate(restart);
  inject(RootService).onPullDown.pipe(takeUntilDestroyed()).subscribe(restart);
  return source;
};
