import { type Signal, signal } from '@angular/core';

/** The data of each icon's path, by its name. */
type Outlines = Readonly<Record<string, string>>;

const sets = new Map<string, () => Signal<Outlines>>();

/**
 * The icons of a file, none until it has come. They are kept here, because a browser fetches a sprite
 * again for icons that are drawn later, and leaves them blank without a connection.
 */
export function iconSet(file: string): Signal<Outlines> {
  if (!sets.has(file)) sets.set(file, createSet(file));
  return sets.get(file)!();
}

/** After a failure, the next icon or the return of the connection tries again. */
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
