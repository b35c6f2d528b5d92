import { inject } from '@angular/core';
import { type CallOptions, injectCallRunner } from '../failure/inject-call-runner.ts';
import { RunningSaves } from '../failure/running-saves.ts';
import type { Reloadable } from '../stream-manager/inject-reload.ts';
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
 * change was saved. If the answer was lost, `list` is loaded again.
 */
export function injectSwitchSaver(list?: Reloadable) {
  const saves = inject(RunningSaves);
  const noticeLoss = injectReloadAfterLoss(async () => {
    // The answer may be older than a change that is still being saved.
    await saves.waitForEnd();
    await list?.reload();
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
      noticeLoss(error);
      // A switch ignores a value equal to the last one it was given, so wait until it has the new
      // one.
      await rendered();
      if (isLatest()) show(saved.get(id)!);
      throw error;
    } finally {
      if (isLatest()) saved.delete(id);
    }
  }

  return async (change: SwitchChange, options: CallOptions): Promise<boolean> => {
    const press = { ...change };
    const isReloading = list?.isLoading?.();
    const isSaved = await calls.run(() => run(press), {
      ...options,
      /** Trying again would undo a later press of the same switch. */
      get retry() {
        return options.retry !== false && latest.get(press.id) === press;
      },
    });
    // The press has cancelled a reload that showed an earlier change.
    if (isReloading) list?.reload();
    return isSaved;
  };
}
