import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ContentEvents } from './content-events.ts';

/** While the caller lives, calls `refresh` whenever content is added or changed. Call it in an injection context. */
export function onFeedsUpdate(refresh: () => void): void {
  inject(ContentEvents).onContentFeedsUpdate.pipe(takeUntilDestroyed()).subscribe(refresh);
}
