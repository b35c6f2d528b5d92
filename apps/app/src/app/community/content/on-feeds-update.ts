import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ContentEvents } from './content-events.ts';

/**
 * Calls `refresh` whenever content is added or changed, until the caller is destroyed. Call it in
 * an injection context.
 */
export function onFeedsUpdate(refresh: () => void): void {
  inject(ContentEvents).onContentFeedsUpdate.pipe(takeUntilDestroyed()).subscribe(refresh);
}
