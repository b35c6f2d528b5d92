import { Service, inject } from '@angular/core';
import { Monitoring } from '#platform/monitoring/monitoring.ts';
import {
  SystemAlertSnackBarService,
  type SystemAlertSnackbarRef,
} from '../alert/system-alert-snack-bar-service.ts';
import { SIGN_IN_AGAIN } from '../source/sign-in-again.ts';
import { FailureMessages } from './failure-messages.ts';
import { callErrorOf, canRetryChange, failureReason, withReason } from './failure-reason.ts';
import { ServerError } from './server-error.ts';

/** How long a message keeps less important ones away, in milliseconds. */
const READING_TIME = 60_000;

/** What failed, such as "Could not end the pass". The reason is appended. */
export type FailureText = string | ((error: unknown) => string);

/** Receives every caught error. Use it instead of `console.error`, which monitoring doesn't see. */
@Service()
export class FailureService {
  private readonly monitoring = inject(Monitoring);
  private readonly snackBar = inject(SystemAlertSnackBarService);
  private readonly signInAgain = inject(SIGN_IN_AGAIN, { optional: true });
  private readonly reported = new WeakSet<Error>();
  private retryOffer: SystemAlertSnackbarRef | undefined;
  private expiry: SystemAlertSnackbarRef | undefined;
  private shown: { readonly call?: string | undefined; readonly message?: SystemAlertSnackbarRef } =
    {};
  private shownSince = 0;

  /**
   * Sends the error to monitoring once, without showing it. The function is bound, so
   * `.catch(report)` works.
   */
  readonly report = (error: unknown): void => {
    if (error instanceof Error) {
      if (error instanceof ServerError || this.reported.has(error)) return;
      this.reported.add(error);
    }
    this.monitoring.capture(error);
  };

  /** Reports the error and shows it in a snackbar, with "Try again" if `retry` could succeed. */
  show(whatFailed: FailureText, error: unknown, retry?: () => unknown): SystemAlertSnackbarRef {
    this.report(error);
    const text = typeof whatFailed === 'string' ? whatFailed : whatFailed(error);
    const message = this.open(withReason(text, error), error, retry);
    this.shown = { call: callErrorOf(error)?.call, message };
    this.shownSince = Date.now();
    return message;
  }

  /**
   * Returns the message about the failure of this call, so that it can be closed after a later
   * success.
   */
  messageAbout(call: string): SystemAlertSnackbarRef | undefined {
    return this.shown.call === call ? this.shown.message : undefined;
  }

  /** Whether the user may still be reading what has failed. */
  isFailureShown(): boolean {
    return !!this.shown.message?.isShown() && Date.now() - this.shownSince < READING_TIME;
  }

  /** Whether a message already says that the sign-in has expired. It may also name a lost change. */
  isExpiryShown(): boolean {
    return !!this.expiry?.isShown();
  }

  private open(message: string, error: unknown, retry?: () => unknown): SystemAlertSnackbarRef {
    if (failureReason(error) === FailureMessages.SIGN_IN_EXPIRED) return this.showExpiry(message);
    if (!retry || !canRetryChange(error)) return this.snackBar.error(message);
    const action = { label: FailureMessages.TRY_AGAIN, onClick: retry };
    this.retryOffer = this.snackBar.open({ type: 'error', message, action });
    return this.retryOffer;
  }

  /** Says that the sign-in has expired, with a button that leads to the sign-in page. */
  showExpiry(message: string = FailureMessages.SIGN_IN_EXPIRED): SystemAlertSnackbarRef {
    const onClick = () => void this.signInAgain?.().catch(this.report);
    const action = { label: FailureMessages.SIGN_IN, onClick };
    this.expiry = this.snackBar.open({ type: 'error', message, action });
    return (this.retryOffer = this.expiry);
  }

  /**
   * Removes "Try again" after a sign-out or a change of Sorla, when it would act for another person
   * or Sorla.
   */
  withdrawRetry(): void {
    this.retryOffer?.dismiss();
  }
}
