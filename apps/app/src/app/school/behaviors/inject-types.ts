import { computed, inject, resource } from '@angular/core';
import { refreshOn } from '#ui/stream-manager/refresh-on.ts';
import { BehaviorService } from './behavior-service.ts';
import { BEHAVIOR_TYPES_CHANGED } from './bm-service.ts';

/**
 * A resource for a list that reloads when `changeName` is restarted. `list` is empty until it has
 * loaded.
 */
export function injectList<T>(changeName: string, loader: () => Promise<readonly T[]>) {
  const source = resource({ loader });
  refreshOn(changeName, source);
  return { source, list: computed(() => (source.hasValue() ? source.value() : [])) };
}

/** All behavior types, active or not. */
export function injectBehaviorTypes() {
  const service = inject(BehaviorService);
  return injectList(BEHAVIOR_TYPES_CHANGED, () => service.getTypes());
}

/** All consequence types, active or not. */
export function injectConsequenceTypes() {
  const service = inject(BehaviorService);
  return injectList(BEHAVIOR_TYPES_CHANGED, () => service.getConsTypes());
}
