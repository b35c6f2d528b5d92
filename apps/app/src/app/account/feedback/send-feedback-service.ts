/*
 * Holds the feedback text as a stored draft and sends it together with the app version. The dialog
 * binds to the text and to the loading and sending signals, and calls send, which goes through the
 * call runner so that the runner's state doubles as the sending state.
 */
import { Service, inject } from '@angular/core';
import { FeedbackService } from '#generated/services/feedback_service';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { expectOk } from '#wire/status/expect-ok.ts';
import { AppConfigService } from '#app/core/config/app-config-service.ts';
import { injectDraft } from '#app/core/storage/inject-draft.ts';
import { FeedbackMessages } from './feedback-messages.ts';

/** Sends feedback to the makers of the application. */
@Service()
export class SendFeedbackService {
  private readonly client = grpcClient(FeedbackService);
  private readonly config = inject(AppConfigService);
  private readonly calls = injectCallRunner();

  /** Keeps the text until it is sent. */
  private readonly draft = injectDraft({ key: () => 'Feedback', empty: () => '' });
  readonly text = this.draft.value;
  readonly isLoaded = this.draft.isLoaded;
  readonly isSending = this.calls.isRunning;

  /** Resolves to whether the feedback was sent. */
  send(): Promise<boolean> {
    // Read before the call is handed to the runner, so the message is the text as it stood when
    // send was called.
    const message = this.text();
    return this.calls.run(
      async () => {
        await expectOk(
          this.client.sendFeedback({ message, appVersion: this.config.getValue('version') }),
        );
        // Has to come after the response was checked: if expectOk throws, this is never reached
        // and the draft survives for another attempt.
        await this.draft.clear();
      },
      { failed: FeedbackMessages.SEND_FAILED, retry: false },
    );
  }
}
