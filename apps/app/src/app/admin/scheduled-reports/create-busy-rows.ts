import { signal } from '@angular/core';

/** Tracks the rows with running calls. A row can have several. */
export function createBusyRows() {
  const ids = signal<readonly number[]>([]);
  return {
    isBusy: (id: number): boolean => ids().includes(id),
    async run(id: number, call: () => Promise<unknown>): Promise<void> {
      ids.update(busy => [...busy, id]);
      try {
        await call();
      } finally {
        ids.update(busy => busy.toSpliced(busy.indexOf(id), 1));
      }
    },
  };
}
