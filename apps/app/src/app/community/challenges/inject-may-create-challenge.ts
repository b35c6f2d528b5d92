import { type Signal, computed, inject } from '@angular/core';
import { contentTypeInfo } from '#domain/content';
import { CurrentGroupContextService } from '#app/community/content';

/** Whether the user may open the composer for the Sorla's feed. */
export function injectMayCreateChallenge(): Signal<boolean> {
  const context = inject(CurrentGroupContextService);
  return computed(() => context.canPostKind(contentTypeInfo('challenge'), ''));
}
