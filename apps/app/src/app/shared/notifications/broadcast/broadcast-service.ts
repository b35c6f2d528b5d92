/*
 * Sends an alert through the notification client and reduces the outcome to true, false or
 * undefined. The request runs inside a call runner, which supplies isSending and takes the failure
 * handler. The call and that handler both write one local result, which send() returns once the
 * runner is done.
 */
import { Service, inject } from '@angular/core';
import { StatusCode } from '#generated/common';
import { NotificationManager } from '#generated/services/notification_manager';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { mayBeSaved } from '#ui/failure/failure-reason.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { expectOk } from '#wire/status/expect-ok.ts';
import { BroadcastMessages } from './broadcast-messages.ts';

export interface BroadcastAlert {
  readonly pushNoteTitle: string;
  readonly pushNoteBody: string;
  readonly shouldSendAsEmail: boolean;
}

/** Sends an alert to every member of the current Sorla. */
@Service({ autoProvided: false })
export class BroadcastService {
  private readonly calls = injectCallRunner();
  private readonly client = grpcClient(NotificationManager);
  private readonly snackBar = inject(SystemAlertSnackBarService);

  readonly isSending = this.calls.isRunning;

  /** Resolves to whether the alert was sent, or to undefined if the answer was lost. */
  async send(alert: BroadcastAlert): Promise<boolean | undefined> {
    // A refusal returns early and a plain failure changes nothing, so both end as false.
    let isSent: boolean | undefined = false;
    const call = async () => {
      const response = this.client.sendBroadcast({
        notificationTitle: alert.pushNoteTitle,
        notificationBody: alert.pushNoteBody,
        sendEmail: alert.shouldSendAsEmail,
      });
      if ((await response).status === StatusCode.INSUFFICIENT_PERMISSIONS) {
        this.snackBar.error(BroadcastMessages.REFUSED);
        return;
      }
      await expectOk(response);
      this.snackBar.success(BroadcastMessages.SENT);
      isSent = true;
    };
    const failed = (error: unknown) => {
      // After such an error the outcome is unknown, so the result becomes undefined instead of
      // false.
      if (mayBeSaved(error)) isSent = undefined;
      return BroadcastMessages.FAILED;
    };
    // Not retried, because a repeat after a lost answer could alert the members twice.
    await this.calls.run(call, { failed, retry: false });
    return isSent;
  }
}
