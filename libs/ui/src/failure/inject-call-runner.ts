import { DestroyRef, type Signal, computed, inject, signal } from '@angular/core';
import {
  SystemAlertSnackBarService,
  type SystemAlertSnackbarRef,
} from '../alert/system-alert-snack-bar-service.ts';
import { FailureService, type FailureText } from './failure-service.ts';
import { RunningSaves } from './running-saves.ts';

export interface CallOptions {
  readonly failed: FailureText;
  /** Shown once the call has succeeded. */
  readonly succeeded?: string;
  /** Set this to false if the form's own button is the way to try again. Defaults to true. */
  readonly retry?: boolean;
  /** Set this to true for an export, for example. A reload or a change of Sorla then may cut it off. */
  readonly onlyReads?: boolean;
}

export interface CallRunner {
  /** True while any call of this runner is pending. Bind it to the button's `loading`. */
  readonly isRunning: Signal<boolean>;
  /**
   * Resolves to whether the call succeeded, and never rejects. "Try again" repeats the whole
   * function, so it should also contain what follows a success, such as closing the form.
   */
  run(call: () => Promise<unknown>, options: CallOptions): Promise<boolean>;
}

/** Runs the calls that a user starts. A failure is reported and shown with its reason. */
export function injectCallRunner(): CallRunner {
  const destroyRef = inject(DestroyRef);
  const failures = inject(FailureService);
  const saves = inject(RunningSaves);
  const snackBar = inject(SystemAlertSnackBarService);
  const pending = signal(0);
  let shownFailure: SystemAlertSnackbarRef | undefined;
  let offersRetry = false;

  // "Try again" must not be available after the screen whose state it uses has closed.
  destroyRef.onDestroy(() => offersRetry && shownFailure?.dismiss());

  async function run(call: () => Promise<unknown>, options: CallOptions): Promise<boolean> {
    // The user is trying again in another way. Using "Try again" as well could save twice.
    shownFailure?.dismiss();
    pending.update(count => count + 1);
    try {
      const running = call();
      await (options.onlyReads ? running : saves.add(running));
      if (options.succeeded) snackBar.success(options.succeeded);
      return true;
    } catch (error) {
      offersRetry = options.retry !== false && !destroyRef.destroyed;
      const retry = offersRetry ? () => run(call, options) : undefined;
      shownFailure = failures.show(options.failed, error, retry);
      return false;
    } finally {
      pending.update(count => count - 1);
    }
  }

  return { isRunning: computed(() => pending() > 0), run };
}
