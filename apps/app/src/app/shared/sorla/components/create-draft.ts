import { inject, linkedSignal } from '@angular/core';
import { FailureService } from '#ui/failure/failure-service.ts';
import { SettingRowMessages } from './setting-row-messages.ts';

/** `value` follows the stored value, except while a change of the user is being saved. */
export function createDraft<T>(stored: () => T, store: (value: T) => Promise<void>) {
  const failures = inject(FailureService);
  const value = linkedSignal<T, T>({
    source: stored,
    computation: (now, before) => (before && before.value !== before.source ? before.value : now),
  });
  const reset = () => value.set(stored());

  /**
   * Resolves to whether the value was saved. After a failure, a message is shown and the old value
   * returns.
   */
  async function save(): Promise<boolean> {
    const saved = value();
    try {
      await store(saved);
      return true;
    } catch (error) {
      failures.show(SettingRowMessages.SAVE_FAILED, error);
      if (value() === saved) reset();
      return false;
    }
  }
  return { value, save, reset };
}
