import { Service, inject } from '@angular/core';
import { DraftStore } from '#app/core/storage/draft-store.ts';
import { sessionSignal } from '#app/session/session-key.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import type { Thread } from './store/messaging-store.ts';

const keyBeside = (draftKey: string) => `${draftKey}-failed`;

/**
 * Keeps the text of failed messages on the device until they are sent, because phones close pages
 * without asking.
 */
@Service()
export class FailedTextsService {
  private readonly drafts = inject(DraftStore);
  private readonly sorla = inject(SorlaFacade).sorlaInfo;
  /** What this page has stored. Another tab may have stored texts of its own. */
  private readonly kept = sessionSignal(() => new Map<string, string>());

  /** The key of the text in the conversation's field. */
  draftKeyOf(conversationId: number): string {
    return `message-${this.sorla()?.hash}-${conversationId}`;
  }

  keep(threads: Readonly<Record<number, Thread>>): void {
    const kept = this.kept();
    for (const [id, { messages }] of Object.entries(threads)) {
      const key = keyBeside(this.draftKeyOf(+id));
      const text = messages
        .filter(({ unsent }) => unsent && (unsent.hasFailed || unsent.isRetry))
        .map(({ body }) => body)
        .filter(Boolean)
        .join('\n');
      if (text === (kept.get(key) ?? '')) continue;
      kept.set(key, text);
      if (text) this.drafts.write(key, text, 0);
      else void this.drafts.clear(key);
    }
  }

  /**
   * Moves the texts that an earlier page has kept into the conversation's draft. The messages may
   * have arrived all the same, so the user decides whether to send them again.
   */
  async restore(conversationId: number): Promise<void> {
    const key = this.draftKeyOf(conversationId);
    for (const one of [keyBeside(key), key]) await this.drafts.read(one);
    // Nothing may wait from here on, so that a second call finds the text moved.
    const [failed, typed] = [this.drafts.peek(keyBeside(key)), this.drafts.peek(key)];
    if (!failed) return;
    this.drafts.write(key, [failed, typed].filter(Boolean).join('\n'), 0);
    await this.drafts.clear(keyBeside(key));
  }
}
