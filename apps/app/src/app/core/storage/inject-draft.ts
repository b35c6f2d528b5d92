import {
  type Signal,
  type WritableSignal,
  computed,
  effect,
  inject,
  linkedSignal,
} from '@angular/core';
import { DraftStore } from './draft-store.ts';

interface DraftOptions<T> {
  /** The storage key. It may read signals, as a comment box does that moves to another post. */
  readonly key: () => string;
  /** The value while there is no draft. */
  readonly empty: () => T;
  /** Milliseconds between the last change and the write. Defaults to a second; 0 writes at once. */
  readonly delay?: number;
}

export interface Draft<T> {
  /** Every change is saved. Give it to a signal form as its model. */
  readonly value: WritableSignal<T>;
  /** Show the form only when this is true: an earlier change would replace the stored draft. */
  readonly isLoaded: Signal<boolean>;
  readonly exists: Signal<boolean>;
  /** Stores a pending change now. */
  flush(): Promise<void>;
  clear(): Promise<void>;
}

/** A draft as a signal. A pending change is stored when the caller is destroyed or the key changes. */
export function injectDraft<T>({ key: keyOf, empty, delay }: DraftOptions<T>): Draft<T> {
  const store = inject(DraftStore);
  const key = computed(keyOf);
  const stored = computed(() => store.peek(key()) as T | null | undefined);

  effect(() => {
    if (stored() === undefined) void store.read(key());
  });
  effect(onCleanup => {
    const current = key();
    onCleanup(() => void store.flush(current));
  });

  return {
    value: linkedSignal(() => stored() ?? empty(), {
      set: draft => store.write(key(), draft, delay),
    }),
    isLoaded: computed(() => stored() !== undefined),
    exists: computed(() => stored() != null),
    flush: () => store.flush(key()),
    clear: () => store.clear(key()),
  };
}
