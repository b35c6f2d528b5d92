import { type Signal, type Type, computed, resource } from '@angular/core';
import type { CardLoader } from '#app/community/content/content-kind.ts';

/**
 * The components that have already loaded. Later rows of the same kind can render them at once,
 * with the right height.
 */
const loaded = new WeakMap<CardLoader, Type<unknown>>();

/** Loads the component of a card. Pass `loading` to an `sl-load-status`. */
export function injectCard(loader: Signal<CardLoader | undefined>) {
  const loading = resource({
    params: () => {
      const load = loader();
      return load && !loaded.has(load) ? load : undefined;
    },
    loader: async ({ params: load }) => void loaded.set(load, await load()),
  });
  const component = computed(() => {
    loading.status();
    const load = loader();
    return (load && loaded.get(load)) ?? null;
  });
  return { loading, component };
}
