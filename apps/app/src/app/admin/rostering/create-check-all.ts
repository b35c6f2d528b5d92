import { type WritableSignal, computed } from '@angular/core';

/** Creates the state for selecting some or all of a few values. */
export function createCheckAll(
  values: () => readonly string[],
  chosen: WritableSignal<readonly string[]>,
) {
  const isAll = computed(() => chosen().length > 0 && chosen().length === values().length);
  return {
    isAll,
    isSome: computed(() => chosen().length > 0 && !isAll()),
    toggle: (value: string): void =>
      chosen.update(held =>
        held.includes(value) ? held.filter(one => one !== value) : [...held, value],
      ),
    toggleAll: (): void => chosen.set(isAll() ? [] : [...values()]),
  };
}
