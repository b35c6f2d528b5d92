import { computed, effect, inject } from '@angular/core';
import { BackStack } from './back-stack.ts';

/**
 * Makes Back leave an inner level of a page or layer while `isOpen` returns true. An example is a
 * single filter in a sheet of filters. Call it in an injection context.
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
