import { inject, linkedSignal } from '@angular/core';
import { SystemAlertSnackBarService } from '#ui/alert';
import { withReason } from '#app/core/failure';
import { SettingRowMessages } from './setting-row-messages.ts';

/** What is stored, until somebody changes it: then their `value`, until it is saved or refused. */
export function createDraft<T>(stored: () => T, store: (value: T) => Promise<void>) {
  const snackBar = inject(SystemAlertSnackBarService);
  const value = linkedSignal<T, T>({
    source: stored,
    computation: (now, before) => (before && before.value !== before.source ? before.value : now),
  });
  const reset = () => value.set(stored());

  /** Answers whether the value is stored now. What fails is told, and shown no longer. */
  async function save(): Promise<boolean> {
    const saved = value();
    try {
      await store(saved);
      return true;
    } catch (error) {
      console.error('[Setting]', error);
      snackBar.error(withReason(SettingRowMessages.SAVE_FAILED, error));
      if (value() === saved) reset();
      return false;
    }
  }
  return { value, save, reset };
}
