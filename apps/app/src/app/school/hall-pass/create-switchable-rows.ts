import { ApplicationRef, inject, resource, signal } from '@angular/core';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { lastLoaded } from '#ui/last-loaded/last-loaded.ts';
import { SECOND } from '#ui/time/inject-now.ts';

interface Options<Row> {
  readonly load: () => Promise<readonly Row[]>;
  readonly get: (id: number) => Promise<Row>;
  /** Called only for a row whose switch somebody else has not moved already. */
  readonly save: (row: Row) => Promise<unknown>;
  readonly failed: string;
  readonly succeeded: string;
}

/** The rows of a table with an "Active" switch. A switch moves at once, and back if saving fails. */
export function createSwitchableRows<Row extends { id: number; active: boolean }>(
  options: Options<Row>,
) {
  const app = inject(ApplicationRef);
  const calls = injectCallRunner();
  const source = resource({ loader: options.load });
  const rows = lastLoaded(source);
  const glowingId = signal(0);
  /** Quick presses are saved in their order. */
  let lastStored = Promise.resolve();

  const show = (id: number, active: boolean) =>
    rows.update(all => all?.map(row => (row.id === id ? { ...row, active } : row)));

  /** Reads the record first: the table may be old, and a save replaces the whole record. */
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
    /** Undefined until the first answer. The rows stay while they reload, or fail to. */
    rows: rows.asReadonly(),
    glowingId: glowingId.asReadonly(),

    async setActive(row: Row, active: boolean): Promise<void> {
      const save = async () => {
        show(row.id, active);
        try {
          await store(row.id, active);
        } catch (error) {
          // A switch only follows a value that differs from the one it was last given.
          await app.whenStable();
          show(row.id, !active);
          throw error;
        }
      };
      await calls.run(save, options);
    },

    /** Shows a new row first, highlighted for a moment. */
    add(row: Row): void {
      rows.update((all = []) => [row, ...all]);
      glowingId.set(row.id);
      setTimeout(() => glowingId.set(0), SECOND);
    },
  };
}
