import { computed, effect, inject, linkedSignal, resource } from '@angular/core';
import { UserStorage } from '#app/core/storage/user-storage.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { injectSessionKey } from '#app/session/session-key.ts';

interface Changes<T> {
  /** Whether the changes replace all stored entries. */
  readonly isAll: boolean;
  /** The latest change of each entry. Undefined deletes it. */
  readonly entries: ReadonlyMap<string, T | undefined>;
}

/**
 * A map that is stored on the device for one person in one Sorla. The key consists of the prefix
 * and the Sorla's name.
 */
export function injectStoredMap<T>(keyPrefix: string) {
  const sessionKey = injectSessionKey();
  const sorla = inject(SorlaFacade).sorlaInfo;
  const storage = inject(UserStorage);

  const name = computed(() => sorla()?.name);
  const scope = computed(() => (sessionKey() && name() ? { key: keyPrefix + name()! } : undefined));
  const stored = resource({ params: scope, loader: ({ params }) => storage.getItem(params.key) });
  // Kept separately from the stored entries, so that changes made before those have loaded aren't
  // lost.
  const changes = linkedSignal({
    source: scope,
    computation: (): Changes<T> => ({ isAll: false, entries: new Map() }),
  });
  const entries = computed(() => {
    const value = stored.value();
    const { isAll, entries: changed } = changes();
    const map = new Map(!isAll && value instanceof Map ? (value as Map<string, T>) : []);
    for (const [id, entry] of changed) {
      if (entry === undefined) map.delete(id);
      else map.set(id, entry);
    }
    return map;
  });

  effect(() => {
    const key = scope()?.key;
    const { isAll, entries: changed } = changes();
    if (key && (isAll || changed.size) && !stored.isLoading()) {
      void storage.setItem(key, entries());
    }
  });

  const change = (id: string, entry: T | undefined) =>
    changes.update(({ isAll, entries: earlier }) => ({
      isAll,
      entries: new Map(earlier).set(id, entry),
    }));
  return {
    get: (id: string): T | undefined => entries().get(id),
    set: (id: string, entry: T) => change(id, entry),
    delete: (id: string) => change(id, undefined),
    replaceAll: (all: readonly (readonly [string, T])[]) =>
      changes.set({ isAll: true, entries: new Map(all) }),
  };
}
