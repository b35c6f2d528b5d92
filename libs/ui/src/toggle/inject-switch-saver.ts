import { ApplicationRef, inject } from '@angular/core';
import { type CallOptions, injectCallRunner } from '../failure/inject-call-runner.ts';

interface SwitchChange {
  /** Identifies the switch among those of its table. */
  readonly id: unknown;
  readonly active: boolean;
  /** Shows the state in the table. */
  readonly show: (active: boolean) => void;
  readonly save: () => Promise<unknown>;
}

/**
 * Returns a function that saves the switches in the rows of a table. A switch changes at once, and
 * reverts if saving fails. Successive changes are saved in their order.
 */
export function injectSwitchSaver() {
  const app = inject(ApplicationRef);
  const calls = injectCallRunner();
  let lastSave: Promise<unknown> = Promise.resolve();
  /** The switches with unsaved changes, with their saved state. */
  const pending = new Map<unknown, { readonly saved: boolean; readonly latest: object }>();

  async function run(change: SwitchChange): Promise<void> {
    const { id, active, show, save } = change;
    pending.set(id, { saved: pending.get(id)?.saved ?? !active, latest: change });
    const isLatest = () => pending.get(id)?.latest === change;
    show(active);
    const saving = lastSave.then(save);
    lastSave = saving.catch(() => undefined);
    try {
      await saving;
      pending.set(id, { ...pending.get(id)!, saved: active });
      // Meanwhile, an older list may have arrived.
      if (isLatest()) show(active);
    } catch (error) {
      // A switch ignores a value equal to the last one it was given, so wait until it has the new
      // one.
      await app.whenStable();
      if (isLatest()) show(pending.get(id)!.saved);
      throw error;
    } finally {
      if (isLatest()) pending.delete(id);
    }
  }

  return (change: SwitchChange, options: CallOptions) =>
    calls.run(() => run({ ...change }), options);
}
