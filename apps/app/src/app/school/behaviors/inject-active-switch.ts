import type { WritableResource } from '@angular/core';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';

interface ActiveSwitchCalls<T> {
  readonly get: (id: number) => Promise<T>;
  readonly save: (item: T) => Promise<unknown>;
}

/**
 * Returns a function that switches an item's `active`. The list shows the change at once and
 * reverts it if saving fails. The item is read again first, because saving replaces the whole
 * record and the list may be out of date.
 */
export function injectActiveSwitch<T extends { readonly id: number; readonly active: boolean }>(
  list: WritableResource<readonly T[] | undefined>,
  { get, save }: ActiveSwitchCalls<T>,
  failed: string,
) {
  const calls = injectCallRunner();
  const show = (item: T) =>
    list.update(items => items?.map(other => (other.id === item.id ? item : other)));

  return async (item: T, active: boolean, succeeded = ''): Promise<void> => {
    show({ ...item, active });
    const change = async () => save({ ...(await get(item.id)), active });
    if (!(await calls.run(change, { failed, succeeded }))) show(item);
  };
}
