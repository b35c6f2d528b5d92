import type { Reloadable } from '../stream-manager/inject-reload.ts';
import { injectSwitchSaver } from './inject-switch-saver.ts';

interface SwitchedRecord {
  readonly id: number;
  readonly active: boolean;
}

/** A resource with the records of a table, or the rows that were loaded last. */
interface RecordList<T> extends Reloadable {
  hasValue(): boolean;
  value(): readonly T[] | undefined;
  update(change: (records: readonly T[] | undefined) => T[] | undefined): void;
}

export interface ActiveSwitchCalls<T> {
  readonly get: (id: number) => Promise<T>;
  /** Saves the new state. It isn't called if a colleague has already made the same change. */
  readonly save: (record: T) => Promise<unknown>;
}

/**
 * Returns a function that switches a record's `active` in the list and saves it. The record is read
 * again first, because saving replaces the whole record and the list may be out of date.
 */
export function injectActiveSwitch<T extends SwitchedRecord>(
  list: RecordList<T>,
  { get, save }: ActiveSwitchCalls<T>,
  failed: string,
) {
  const saveSwitch = injectSwitchSaver(list);
  return async ({ id }: T, active: boolean, succeeded = ''): Promise<void> => {
    const show = (isOn: boolean) => {
      const shown = list.hasValue() ? list.value() : undefined;
      // An update cancels the reload of a resource, so leave out those that change nothing.
      if (!shown?.some(one => one.id === id && one.active !== isOn)) return;
      list.update(records => records?.map(one => (one.id === id ? { ...one, active: isOn } : one)));
    };
    const change = async () => {
      const current = await get(id);
      if (current.active !== active) await save({ ...current, active });
    };
    await saveSwitch({ id, active, show, save: change }, { failed, succeeded });
  };
}
