import { Service, inject, signal } from '@angular/core';
import { FeedbackService } from '#generated/services/feedback_service';
import { SystemAlertSnackBarService } from '#ui/alert';
import { grpcClient } from '#wire/client';
import { expectOk } from '#wire/status';
import { AppConfigService } from '#app/core/config';
import { withReason } from '#app/core/failure';
import { FeedbackMessages } from './feedback-messages.ts';

/** Sends what people think of the application to those who make it. */
@Service()
export class SendFeedbackService {
  private readonly client = grpcClient(FeedbackService);
  private readonly config = inject(AppConfigService);
  private readonly snackBar = inject(SystemAlertSnackBarService);

  /** Outlives the dialog, until it is sent. */
  readonly draft = signal('');

  /** Answers whether it was sent. */
  async send(): Promise<boolean> {
    const message = this.draft();
    try {
      await expectOk(
        this.client.sendFeedback({ message, appVersion: this.config.getValue('version') }),
      );
      this.draft.set('');
      return true;
    } catch (error) {
      console.error('[SendFeedbackDialog] submit() response error: ', error);
      this.snackBar.error(withReason(FeedbackMessages.SEND_FAILED, error));
      return false;
    }
  }
}
