import {
  type Signal,
  type WritableSignal,
  computed,
  effect,
  inject,
  linkedSignal,
} from '@angular/core';
import { DraftStore } from './draft-store.ts';

export interface DraftOptions<T> {
  /**
   * The storage key. It may read signals, for example in a comment box that is reused for another
   * post.
   */
  readonly key: () => string;
  /** The value while there is no draft. */
  readonly empty: () => T;
  /** Milliseconds between the last change and the write. Defaults to a second; 0 writes at once. */
  readonly delay?: number;
  /**
   * Runs before a draft is read, for example to move one that an earlier version kept under another
   * key.
   */
  readonly prepare?: (store: DraftStore) => unknown;
}

export interface Draft<T> {
  /** Every change is saved. Give it to a signal form as its model. */
  readonly value: WritableSignal<T>;
  /** Show the form only when this is true. An earlier change would replace the stored draft. */
  readonly isLoaded: Signal<boolean>;
  readonly exists: Signal<boolean>;
  /** Stores a pending change now. */
  flush(): Promise<void>;
  /**
   * Reads what other tabs have stored. They also say so themselves, but that may come late. Resolves
   * to false if the device can't be read.
   */
  follow(): Promise<boolean>;
  clear(): Promise<void>;
}

/** A draft as a signal. A pending change is stored when the caller is destroyed or the key changes. */
export function injectDraft<T>({ key: keyOf, empty, delay, prepare }: DraftOptions<T>): Draft<T> {
  const store = inject(DraftStore);
  const key = computed(keyOf);
  const stored = computed(() => store.peek(key()) as T | null | undefined);

  const read = async (current: string) => {
    await prepare?.(store);
    await store.read(current);
  };
  effect(() => {
    if (stored() === undefined) void read(key());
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
    follow: () => store.follow(key()),
    clear: () => store.clear(key()),
  };
}
