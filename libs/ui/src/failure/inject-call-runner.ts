import { DestroyRef, type Signal, computed, inject, signal } from '@angular/core';
import {
  SystemAlertSnackBarService,
  type SystemAlertSnackbarRef,
} from '../alert/system-alert-snack-bar-service.ts';
import { FailureService } from './failure-service.ts';

export interface CallOptions {
  /** What failed, such as "Could not end the pass". The reason is appended. */
  readonly failed: string | ((error: unknown) => string);
  /** Shown once the call has succeeded. */
  readonly succeeded?: string;
  /** Set to false where the form's own button is the way to try again. Defaults to true. */
  readonly retry?: boolean;
}

export interface CallRunner {
  /** True while any call of this runner is pending. Bind it to the button's `loading`. */
  readonly isRunning: Signal<boolean>;
  /**
   * Resolves to whether the call succeeded, and never rejects. "Try again" repeats all of `call`, so
   * put whatever follows a success, such as closing the form, inside it.
   */
  run(call: () => Promise<unknown>, options: CallOptions): Promise<boolean>;
}

/** Runs the calls that a user starts. A failure is reported and shown with its reason. */
export function injectCallRunner(): CallRunner {
  const destroyRef = inject(DestroyRef);
  const failures = inject(FailureService);
  const snackBar = inject(SystemAlertSnackBarService);
  const pending = signal(0);
  let shownFailure: SystemAlertSnackbarRef | undefined;
  let offersRetry = false;

  // A retry must not outlive the screen whose state it would use.
  destroyRef.onDestroy(() => offersRetry && shownFailure?.dismiss());

  async function run(call: () => Promise<unknown>, options: CallOptions): Promise<boolean> {
    // The user is trying again by other means: a second way to do it could save twice.
    shownFailure?.dismiss();
    pending.update(count => count + 1);
    try {
      await call();
      if (options.succeeded) snackBar.success(options.succeeded);
      return true;
    } catch (error) {
      offersRetry = options.retry !== false && !destroyRef.destroyed;
      const retry = offersRetry ? () => run(call, options) : undefined;
      const { failed } = options;
      shownFailure = failures.show(
        typeof failed === 'string' ? failed : failed(error),
        error,
        retry,
      );
      return false;
    } finally {
      pending.update(count => count - 1);
    }
  }

  return { isRunning: computed(() => pending() > 0), run };
}
