import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { createPagedDataSource } from '#ui/list';
import { ContentEvents } from './content-events.ts';

/** A paged list that starts over when content is added or changed. A deletion restarts every list anyway. */
export const injectContentList: typeof createPagedDataSource = options => {
  const source = createPagedDataSource(options);
  inject(ContentEvents)
    .onContentFeedsUpdate.pipe(takeUntilDestroyed())
    .subscribe(() => void source.restart());
  return source;
};
