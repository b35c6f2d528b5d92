import { ApplicationRef, inject, resource, signal } from '@angular/core';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { lastLoaded } from '#ui/last-loaded/last-loaded.ts';
import { SECOND } from '#ui/time/inject-now.ts';

interface Options<Row> {
  readonly load: () => Promise<readonly Row[]>;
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

  const show = (id: number, active: boolean) =>
    rows.update(all => all?.map(row => (row.id === id ? { ...row, active } : row)));

  return {
    source,
    /** Undefined until the first answer. The rows stay while they reload, or fail to. */
    rows: rows.asReadonly(),
    glowingId: glowingId.asReadonly(),

    async setActive(row: Row, active: boolean): Promise<void> {
      const save = async () => {
        show(row.id, active);
        try {
          await options.save({ ...row, active });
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
