/** What an editor did with a record. */
export type ListChange<T extends { readonly id: unknown }> =
  | { readonly action: 'create'; readonly data: T }
  | { readonly action: 'update'; readonly data: Partial<T> & Pick<T, 'id'> }
  | { readonly action: 'delete'; readonly data: T['id'] };

/** Returns the cached list after the change, so that it need not be fetched again. @public */
export function updateListCache<T extends { readonly id: unknown }>(
  { action, data }: ListChange<T>,
  list: readonly T[],
): T[] {
  switch (action) {
    case 'create':
      // The list may have been fetched after the record was stored, and then contains it already.
      return [...list.filter(item => item.id !== data.id), data];
    case 'update':
      return list.map(item => (item.id === data.id ? { ...item, ...data } : item));
    case 'delete':
      return list.filter(item => item.id !== data);
  }
}
