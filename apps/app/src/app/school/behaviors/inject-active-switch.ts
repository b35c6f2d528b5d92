import type { WritableResource } from '@angular/core';
import { injectSwitchSaver } from '#ui/toggle/inject-switch-saver.ts';

interface ActiveSwitchCalls<T> {
  readonly get: (id: number) => Promise<T>;
  readonly save: (item: T) => Promise<unknown>;
}

/**
 * Returns a function that switches an item's `active` in the list and saves it. The item is read
 * again first, because saving replaces the whole record and the list may be out of date.
 */
export function injectActiveSwitch<T extends { readonly id: number; readonly active: boolean }>(
  list: WritableResource<readonly T[] | undefined>,
  { get, save }: ActiveSwitchCalls<T>,
  failed: string,
) {
  const saveSwitch = injectSwitchSaver();

  return async ({ id }: T, active: boolean, succeeded = ''): Promise<void> => {
    const show = (isOn: boolean) =>
      list.update(items => items?.map(one => (one.id === id ? { ...one, active: isOn } : one)));
    const change = async () => save({ ...(await get(id)), active });
    await saveSwitch({ id, active, show, save: change }, { failed, succeeded });
  };
}
