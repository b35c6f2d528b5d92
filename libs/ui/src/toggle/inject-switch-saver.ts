import { type CallOptions, injectCallRunner } from '../failure/inject-call-runner.ts';
import { injectReloadAfterLoss } from '../stream-manager/inject-reload-after-loss.ts';
import { injectRendered } from './inject-rendered.ts';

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
 * reverts if saving fails. Successive changes are saved in their order. Resolves to whether the
 * change was saved. If the answer was lost, `reload` loads the table again.
 */
export function injectSwitchSaver(reload?: () => unknown) {
  let lastReversal: Promise<unknown> = Promise.resolve();
  const noticeLoss = injectReloadAfterLoss(async () => {
    // Changing a row cancels a reload that has begun.
    await lastReversal;
    await reload?.();
  });
  const rendered = injectRendered();
  const calls = injectCallRunner();
  let lastSave: Promise<unknown> = Promise.resolve();
  /** The last press of each switch. */
  const latest = new Map<unknown, SwitchChange>();
  /** The saved states of the switches with unsaved changes. */
  const saved = new Map<unknown, boolean>();

  async function run(press: SwitchChange): Promise<void> {
    const { id, active, show, save } = press;
    latest.set(id, press);
    if (!saved.has(id)) saved.set(id, !active);
    const isLatest = () => latest.get(id) === press;
    show(active);
    const saving = lastSave.then(save);
    lastSave = saving.catch(() => undefined);
    try {
      await saving;
      saved.set(id, active);
      // Meanwhile, an older list may have arrived.
      if (isLatest()) show(active);
    } catch (error) {
      // A switch ignores a value equal to the last one it was given, so wait until it has the new
      // one.
      const reversal = rendered().then(() => isLatest() && show(saved.get(id)!));
      lastReversal = reversal;
      noticeLoss(error);
      await reversal;
      throw error;
    } finally {
      if (isLatest()) saved.delete(id);
    }
  }

  return (change: SwitchChange, options: CallOptions): Promise<boolean> => {
    const press = { ...change };
    return calls.run(() => run(press), {
      ...options,
      /** Trying again would undo a later press of the same switch. */
      get retry() {
        return options.retry !== false && latest.get(press.id) === press;
      },
    });
  };
}
