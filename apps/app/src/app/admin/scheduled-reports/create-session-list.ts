import { linkedSignal, resource } from '@angular/core';
import { injectSessionKey } from '#app/session/session-key.ts';
import { injectReload } from '#ui/stream-manager/inject-reload.ts';

/**
 * A list that is kept when its page closes. The next visit starts with it, until the user leaves
 * the Sorla.
 */
export function createSessionList<T extends { readonly id: number }>(
  load: () => Promise<readonly T[]>,
) {
  const session = injectSessionKey();
  const source = resource({ params: () => session() || undefined, loader: load });
  const reload = injectReload(source);
  const rows = linkedSignal<
    { session: string; loaded: readonly T[] | undefined },
    readonly T[] | undefined
  >({
    source: () => ({
      session: session(),
      loaded: source.hasValue() ? source.value() : undefined,
    }),
    computation: ({ session, loaded }, previous) =>
      loaded ?? (previous?.source.session === session ? previous.value : undefined),
  });

  return {
    source,
    /** Undefined until the first answer. The rows stay while they reload and after a failure. */
    rows: rows.asReadonly(),
    /** Changes the rows at once. */
    change(edit: (rows: readonly T[]) => readonly T[]): void {
      rows.update((held = []) => edit(held));
      // The answer to a call that is already running would undo the change.
      if (source.isLoading()) reload();
    },
  };
}
