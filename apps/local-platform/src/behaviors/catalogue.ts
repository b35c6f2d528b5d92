import { Code, ConnectError } from '@connectrpc/connect';

/**
 * Creates a store for a school's definitions to which its records refer by ID: types, automation
 * groups and their steps.
 */
export function createCatalogue<T extends { readonly id: number }>(noun: string, seeded: T[]) {
  const items = new Map(seeded.map(item => [item.id, item]));
  const deleted = new Map<number, T>();
  let lastId = Math.max(0, ...items.keys());

  function require(id: number): T {
    const item = items.get(id);
    if (!item) throw new ConnectError(`There is no such ${noun}`, Code.NotFound);
    return item;
  }

  return {
    all: () => [...items.values()],
    find: (id: number) => items.get(id),
    require,
    /** For records, which still refer to an item after it was deleted. */
    recorded: (id: number): T => items.get(id) ?? deleted.get(id)!,
    /** Creates the item if its ID is 0. */
    save(item: T): T {
      const saved = { ...item, id: item.id ? require(item.id).id : ++lastId };
      items.set(saved.id, saved);
      return saved;
    },
    remove(id: number): void {
      deleted.set(id, require(id));
      items.delete(id);
    },
  };
}

export function ensureValid(isValid: unknown, problem: string): asserts isValid {
  if (!isValid) throw new ConnectError(problem, Code.InvalidArgument);
}
