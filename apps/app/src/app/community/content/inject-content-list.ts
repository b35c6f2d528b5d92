import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { merge } from 'rxjs';
import { createPagedDataSource } from '#ui/list';
import { RootService } from '#app/core/loading';
import { ContentEvents } from './content-events.ts';

/**
 * A paged list that starts over when content is added or changed, and when a finger pulls the page down. A
 * deletion restarts every list anyway.
 */
export const injectContentList: typeof createPagedDataSource = options => {
  const source = createPagedDataSource(options);
  merge(inject(ContentEvents).onContentFeedsUpdate, inject(RootService).onPullDown)
    .pipe(takeUntilDestroyed())
    .subscribe(() => void source.restart());
  return source;
};
