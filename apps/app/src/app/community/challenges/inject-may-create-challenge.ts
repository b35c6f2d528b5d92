import { type Signal, computed, inject } from '@angular/core';
import { contentTypeInfo } from '#domain/content/content-type-string.ts';
import { CurrentGroupContextService } from '#app/community/content/current-group-context-service.ts';

/** Whether the user may create challenges for the Sorla's feed. */
export function injectMayCreateChallenge(): Signal<boolean> {
  const context = inject(CurrentGroupContextService);
  return computed(() => context.canPostKind(contentTypeInfo('challenge'), ''));
}
