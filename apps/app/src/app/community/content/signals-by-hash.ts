import { type WritableSignal, signal } from '@angular/core';
import { sessionSignal } from '#app/session/session-key.ts';

/**
 * Creates a signal for each context hash, so that a change updates only the cards of that content.
 */
export function signalsByHash<T>(): (contextHash: string) => WritableSignal<T | undefined> {
  const signals = sessionSignal(() => new Map<string, WritableSignal<T | undefined>>());
  return contextHash => {
    const state = signals().get(contextHash) ?? signal<T | undefined>(undefined);
    signals().set(contextHash, state);
    return state;
  };
}
