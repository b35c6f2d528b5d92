import type { WritableResource } from '@angular/core';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';

/** Flips an item's `active` in the list at once, saves it, and flips it back if that fails. */
export function injectActiveSwitch<T extends { readonly id: number; readonly active: boolean }>(
  list: WritableResource<readonly T[] | undefined>,
  save: (item: T) => Promise<unknown>,
  failed: string,
) {
  const calls = injectCallRunner();
  const show = (item: T) =>
    list.update(items => items?.map(other => (other.id === item.id ? item : other)));

  return async (item: T, active: boolean, succeeded = ''): Promise<void> => {
    const changed = { ...item, active };
    show(changed);
    if (!(await calls.run(() => save(changed), { failed, succeeded }))) show(item);
  };
}
