import { computed, effect, inject, linkedSignal, resource } from '@angular/core';
import { UserStorage } from '#app/core/storage';
import { SorlaFacade, injectSessionKey } from '#app/session';

type Change<T> = (entries: Map<string, T>) => unknown;

/** A map that is kept on the device for one person in one Sorla, under the prefix and the Sorla's name. */
export function injectStoredMap<T>(keyPrefix: string) {
  const sessionKey = injectSessionKey();
  const sorla = inject(SorlaFacade).sorlaInfo;
  const storage = inject(UserStorage);

  const name = computed(() => sorla()?.name);
  const scope = computed(() => (sessionKey() && name() ? { key: keyPrefix + name()! } : undefined));
  const stored = resource({ params: scope, loader: ({ params }) => storage.getItem(params.key) });
  // Kept apart from what was stored, so that a change made before that has loaded loses nothing.
  const changes = linkedSignal({ source: scope, computation: (): Change<T>[] => [] });
  const entries = computed(() => {
    const value = stored.value();
    const map = new Map(value instanceof Map ? (value as Map<string, T>) : []);
    for (const change of changes()) change(map);
    return map;
  });

  effect(() => {
    const key = scope()?.key;
    if (key && changes().length && !stored.isLoading()) void storage.setItem(key, entries());
  });

  const change = (one: Change<T>) => changes.update(earlier => [...earlier, one]);
  return {
    get: (id: string): T | undefined => entries().get(id),
    set: (id: string, entry: T) => change(map => map.set(id, entry)),
    delete: (id: string) => change(map => map.delete(id)),
    replaceAll: (all: readonly (readonly [string, T])[]) =>
      changes.set([map => map.clear(), map => all.forEach(entry => map.set(...entry))]),
  };
}
