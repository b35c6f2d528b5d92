import { type Signal, signal } from '@angular/core';

/** The path data of each icon, by its name. */
type Outlines = Readonly<Record<string, string>>;

const sets = new Map<string, () => Signal<Outlines>>();

/**
 * The icons in a file, empty until it has loaded. They are kept in memory, because a browser would
 * fetch a sprite again for icons that are drawn later, and leave them blank without a connection.
 */
export function iconSet(file: string): Signal<Outlines> {
  if (!sets.has(file)) sets.set(file, createSet(file));
  return sets.get(file)!();
}

/** After a failure, loading is tried again with the next icon or when the connection returns. */
function createSet(file: string): () => Signal<Outlines> {
  const outlines = signal<Outlines>({});
  let loading: Promise<void> | undefined;
  const load = () => {
    loading ??= fetch(file)
      .then(async response => outlines.set((await response.json()) as Outlines))
      .catch(() => (loading = undefined));
    return outlines;
  };
  addEventListener('online', load);
  return load;
}
