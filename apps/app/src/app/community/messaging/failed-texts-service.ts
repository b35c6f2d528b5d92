import { Service, inject } from '@angular/core';
import { DraftStore } from '#app/core/storage/draft-store.ts';
import { sessionSignal } from '#app/session/session-key.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import type { Thread } from './store/messaging-store.ts';

/** Texts by the ID of the page that shows them as unsent messages. */
type FailedTexts = Readonly<Record<string, string>>;

const keyBeside = (draftKey: string) => `${draftKey}-failed`;

/**
 * Keeps the text of failed and waiting messages on the device until they are sent, because phones
 * close pages without asking. Each open tab has texts of its own.
 */
@Service()
export class FailedTextsService {
  private readonly drafts = inject(DraftStore);
  private readonly sorla = inject(SorlaFacade).sorlaInfo;
  /** Also the name of a lock, by which other tabs know that this page is open. */
  private readonly pageId = crypto.randomUUID();
  /** What this page has stored. */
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
        .filter(({ unsent }) => unsent)
        .map(({ body }) => body)
        .filter(Boolean)
        .join('\n');
      if (text === (kept.get(key) ?? '')) continue;
      kept.set(key, text);
      if (text) this.lockPage();
      const { [this.pageId]: _, ...others } = this.textsAt(key);
      void this.store(key, text ? { ...others, [this.pageId]: text } : others);
    }
  }

  /**
   * Moves the texts of closed pages into the conversation's draft. The messages may have arrived all
   * the same, so the user decides whether to send them again.
   */
  async restore(conversationId: number): Promise<void> {
    const key = this.draftKeyOf(conversationId);
    const failedKey = keyBeside(key);
    // Tabs that load at the same time must not move the same text twice.
    await navigator.locks.request(failedKey, async () => {
      await this.drafts.read(failedKey);
      const { held = [] } = await navigator.locks.query();
      // What this page itself has kept is from before a sign-out, and no longer shown.
      const isOpen = ([page]: [string, string]) =>
        page !== this.pageId && held.some(({ name }) => name === page);
      const typed = await this.drafts.read(key);
      const texts = Object.entries(this.textsAt(failedKey));
      const left = texts.filter(one => !isOpen(one)).map(([, text]) => text);
      if (!left.length) return;
      this.drafts.write(key, [...left, typed].filter(Boolean).join('\n'), 0);
      await this.store(failedKey, Object.fromEntries(texts.filter(isOpen)));
    });
  }

  private textsAt(key: string): FailedTexts {
    return (this.drafts.peek(key) ?? {}) as FailedTexts;
  }

  private async store(key: string, texts: FailedTexts): Promise<void> {
    if (!Object.keys(texts).length) return this.drafts.clear(key);
    this.drafts.write(key, texts);
    return this.drafts.flush(key);
  }

  /** The browser releases the lock when the page closes, in whatever way. */
  private lockPage(): void {
    const untilClosed = new Promise(() => undefined);
    void navigator.locks.request(this.pageId, { ifAvailable: true }, lock => lock && untilClosed);
  }
}
