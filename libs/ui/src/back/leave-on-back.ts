import { computed, effect, inject } from '@angular/core';
import { BackStack } from './back-stack.ts';

/**
 * Makes Back leave an inner level of a page or layer, such as one of the filters in a sheet, while `isOpen`
 * returns true. Call it in an injection context.
 */
export function leaveOnBack(isOpen: () => boolean, leave: () => void): void {
  const backStack = inject(BackStack);
  const level = {};
  const isActive = computed(isOpen);
  effect(onCleanup => {
    if (!isActive()) return;
    backStack.set(level, leave);
    onCleanup(() => backStack.delete(level));
  });
}
