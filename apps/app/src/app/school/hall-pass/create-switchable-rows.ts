import { resource, signal } from '@angular/core';
import { lastLoaded } from '#ui/last-loaded/last-loaded.ts';
import { SECOND } from '#ui/time/inject-now.ts';
import { injectSwitchSaver } from '#ui/toggle/inject-switch-saver.ts';

interface Options<Row> {
  readonly load: () => Promise<readonly Row[]>;
  readonly get: (id: number) => Promise<Row>;
  /** Saves the row's new state. It isn't called if a colleague has already made the same change. */
  readonly save: (row: Row) => Promise<unknown>;
  readonly failed: string;
  readonly succeeded: string;
}

/** The rows of a table with an "Active" switch. */
export function createSwitchableRows<Row extends { id: number; active: boolean }>(
  options: Options<Row>,
) {
  const saveSwitch = injectSwitchSaver();
  const source = resource({ loader: options.load });
  const rows = lastLoaded(source);
  const glowingId = signal(0);

  const show = (id: number, active: boolean) =>
    rows.update(all => all?.map(row => (row.id === id ? { ...row, active } : row)));

  /**
   * Reads the record first, because saving replaces the whole record and the table may be out of
   * date.
   */
  async function save(id: number, active: boolean): Promise<void> {
    const current = await options.get(id);
    if (current.active !== active) await options.save({ ...current, active });
  }

  return {
    source,
    /** Undefined until the first answer. The rows stay while they reload and after a failure. */
    rows: rows.asReadonly(),
    glowingId: glowingId.asReadonly(),

    async setActive({ id }: Row, active: boolean): Promise<void> {
      const change = {
        id,
        active,
        show: (isOn: boolean) => show(id, isOn),
        save: () => save(id, active),
      };
      await saveSwitch(change, options);
    },

    /** Shows a new row at the top, highlighted for a moment. */
    add(row: Row): void {
      rows.update((all = []) => [row, ...all]);
      glowingId.set(row.id);
      setTimeout(() => glowingId.set(0), SECOND);
    },
  };
}
