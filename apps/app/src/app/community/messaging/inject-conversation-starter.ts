import { DestroyRef, type Signal, inject } from '@angular/core';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { canRetry } from '#ui/failure/failure-reason.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { ConversationNavigatorService } from './conversation-navigator-service.ts';
import { MessagingMessages } from './messaging-messages.ts';
import { MessagingFacade } from './messaging-facade.ts';

export interface ConversationStarter {
  readonly isStarting: Signal<boolean>;
  /**
   * Finds or starts the conversation with these people and opens it. Shows a message if that fails.
   */
  open(personHashes: readonly string[]): Promise<void>;
}

export function injectConversationStarter(): ConversationStarter {
  const calls = injectCallRunner();
  const destroyRef = inject(DestroyRef);
  const messaging = inject(MessagingFacade);
  const navigator = inject(ConversationNavigatorService);
  const snackBar = inject(SystemAlertSnackBarService);

  async function start(personHashes: readonly string[]): Promise<void> {
    try {
      const id = await messaging.startConversation(personHashes);
      if (!destroyRef.destroyed) await navigator.navigateByConversationId(id);
    } catch (error) {
      if (canRetry(error)) throw error;
      snackBar.error(MessagingMessages.START_REFUSED);
    }
  }

  return {
    isStarting: calls.isRunning,
    async open(personHashes) {
      await calls.run(() => start(personHashes), { failed: MessagingMessages.START_FAILED });
    },
  };
}
