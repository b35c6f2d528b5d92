import { injectSwitchSaver } from './inject-switch-saver.ts';

interface SwitchedRecord {
  readonly id: number;
  readonly active: boolean;
}

/** A resource or a signal with the records of a table. */
interface RecordList<T> {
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
  const saveSwitch = injectSwitchSaver();
  return async ({ id }: T, active: boolean, succeeded = ''): Promise<void> => {
    const show = (isOn: boolean) =>
      list.update(records => records?.map(one => (one.id === id ? { ...one, active: isOn } : one)));
    const change = async () => {
      const current = await get(id);
      if (current.active !== active) await save({ ...current, active });
    };
    await saveSwitch({ id, active, show, save: change }, { failed, succeeded });
  };
}
