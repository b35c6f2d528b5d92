import type { WritableSignal } from '@angular/core';
import { mayBeSaved } from './failure-reason.ts';

/**
 * Adds what is being `sent` to the versions of a record that may be stored, if the answer is lost. A
 * form that compares its input with all of them also saves what the user has changed back.
 */
export async function trackAttempt<T, Result>(
  versions: WritableSignal<readonly T[]>,
  sent: T,
  saving: Promise<Result>,
): Promise<Result> {
  try {
    return await saving;
  } catch (error) {
    if (mayBeSaved(error)) versions.update(all => [...all, sent]);
    throw error;
  }
}
