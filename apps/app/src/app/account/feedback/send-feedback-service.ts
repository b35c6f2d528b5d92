import { Service, inject, signal } from '@angular/core';
import { FeedbackService } from '#generated/services/feedback_service';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { expectOk } from '#wire/status/expect-ok.ts';
import { AppConfigService } from '#app/core/config/app-config-service.ts';
import { FeedbackMessages } from './feedback-messages.ts';

/** Sends feedback to the makers of the application. */
@Service()
export class SendFeedbackService {
  private readonly client = grpcClient(FeedbackService);
  private readonly config = inject(AppConfigService);
  private readonly calls = injectCallRunner();

  /** Keeps the text when the dialog closes, until it is sent. */
  readonly draft = signal('');
  readonly isSending = this.calls.isRunning;

  /** Resolves to whether the feedback was sent. */
  send(): Promise<boolean> {
    const message = this.draft();
    return this.calls.run(
      async () => {
        await expectOk(
          this.client.sendFeedback({ message, appVersion: this.config.getValue('version') }),
        );
        this.draft.set('');
      },
      { failed: FeedbackMessages.SEND_FAILED, retry: false },
    );
  }
}
