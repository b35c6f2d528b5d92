import { ApplicationRef, inject, resource, signal } from '@angular/core';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { lastLoaded } from '#ui/last-loaded/last-loaded.ts';
import { SECOND } from '#ui/time/inject-now.ts';

interface Options<Row> {
  readonly load: () => Promise<readonly Row[]>;
  readonly get: (id: number) => Promise<Row>;
  /** Saves the row's new state. It isn't called if a colleague has already made the same change. */
  readonly save: (row: Row) => Promise<unknown>;
  readonly failed: string;
  readonly succeeded: string;
}

/**
 * The rows of a table with an "Active" switch. A switch changes at once, and reverts if saving
 * fails.
 */
export function createSwitchableRows<Row extends { id: number; active: boolean }>(
  options: Options<Row>,
) {
  const app = inject(ApplicationRef);
  const calls = injectCallRunner();
  const source = resource({ loader: options.load });
  const rows = lastLoaded(source);
  const glowingId = signal(0);
  /** Successive changes are saved in their order. */
  let lastStored = Promise.resolve();

  const show = (id: number, active: boolean) =>
    rows.update(all => all?.map(row => (row.id === id ? { ...row, active } : row)));

  /**
   * Reads the record first, because saving replaces the whole record and the table may be out of
   * date.
   */
  function store(id: number, active: boolean): Promise<void> {
    const stored = lastStored.then(async () => {
      const current = await options.get(id);
      if (current.active !== active) await options.save({ ...current, active });
    });
    lastStored = stored.catch(() => undefined);
    return stored;
  }

  return {
    source,
    /** Undefined until the first answer. The rows stay while they reload and after a failure. */
    rows: rows.asReadonly(),
    glowingId: glowingId.asReadonly(),

    async setActive(row: Row, active: boolean): Promise<void> {
      const save = async () => {
        show(row.id, active);
        try {
          await store(row.id, active);
        } catch (error) {
          // A switch ignores a value equal to the last one it was given, so wait until it has the
          // new one.
          await app.whenStable();
          show(row.id, !active);
          throw error;
        }
      };
      await calls.run(save, options);
    },

    /** Shows a new row at the top, highlighted for a moment. */
    add(row: Row): void {
      rows.update((all = []) => [row, ...all]);
      glowingId.set(row.id);
      setTimeout(() => glowingId.set(0), SECOND);
    },
  };
}
