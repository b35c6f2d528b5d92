import { Service } from '@angular/core';
import { Subject } from 'rxjs';

/** How long a change of Sorla waits for saves to end, in milliseconds. */
const LONGEST_WAIT = 60_000;

/**
 * Keeps track of what is being saved, including changes that wait for their turn. `injectCallRunner`,
 * forms and selections add their calls. `UnsavedChanges` lets the browser ask before a reload cuts
 * them off.
 */
@Service()
export class RunningSaves {
  private readonly saves = new Set<Promise<unknown>>();

  /** Emits each save that is added. No tab changes the Sorla until it has ended. */
  readonly begun = new Subject<Promise<unknown>>();

  hasAny(): boolean {
    return this.saves.size > 0;
  }

  /** Returns the same promise. */
  add<T>(save: Promise<T>): Promise<T> {
    const end = () => this.saves.delete(save);
    this.saves.add(save);
    save.then(end, end);
    this.begun.next(save);
    return save;
  }

  /** Resolves to whether everything has ended in time, successfully or not. */
  async waitForEnd(longestWait = LONGEST_WAIT): Promise<boolean> {
    let timer: ReturnType<typeof setTimeout> | undefined;
    const limit = new Promise(resolve => (timer = setTimeout(resolve, longestWait)));
    const end = async () => {
      while (this.hasAny()) await Promise.allSettled(this.saves);
    };
    await Promise.race([end(), limit]);
    clearTimeout(timer);
    return !this.hasAny();
  }

  /** Stops tracking, because the application is about to reload itself. */
  forget(): void {
    this.saves.clear();
  }
}
