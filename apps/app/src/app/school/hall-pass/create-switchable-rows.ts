import { resource, signal } from '@angular/core';
import { lastLoaded } from '#ui/last-loaded/last-loaded.ts';
import { injectReload } from '#ui/stream-manager/inject-reload.ts';
import { SECOND } from '#ui/time/inject-now.ts';
import { type ActiveSwitchCalls, injectActiveSwitch } from '#ui/toggle/inject-active-switch.ts';

interface Options<Row> extends ActiveSwitchCalls<Row> {
  readonly load: () => Promise<readonly Row[]>;
  readonly failed: string;
  readonly succeeded: string;
}

/** The rows of a table with an "Active" switch. */
export function createSwitchableRows<Row extends { id: number; active: boolean }>(
  options: Options<Row>,
) {
  const source = resource({ loader: options.load });
  const reload = injectReload(source);
  const rows = lastLoaded(source);
  const glowingId = signal(0);

  const switchActive = injectActiveSwitch<Row>(
    { hasValue: () => !!rows(), value: rows, update: change => rows.update(change), reload },
    options,
    options.failed,
  );

  /** The answer to a call that is already running would undo the change. */
  function endOldLoad(): void {
    if (source.isLoading()) reload();
  }

  return {
    source,
    /** Loads the rows again after a change. */
    reload,
    /** Undefined until the first answer. The rows stay while they reload and after a failure. */
    rows: rows.asReadonly(),
    glowingId: glowingId.asReadonly(),

    async setActive(row: Row, active: boolean): Promise<void> {
      await switchActive(row, active, options.succeeded);
      endOldLoad();
    },

    /** Shows a new row at the top, highlighted for a moment. */
    add(row: Row): void {
      rows.update((all = []) => [row, ...all]);
      glowingId.set(row.id);
      setTimeout(() => glowingId.set(0), SECOND);
      endOldLoad();
    },
  };
}
