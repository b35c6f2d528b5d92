import { computed, inject, resource } from '@angular/core';
import { isDeepEqual } from '#domain/equal/is-deep-equal.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { readAfterFailure } from '#ui/failure/read-after-loss.ts';
import { RootService } from '#app/core/loading/root-service.ts';
import type { DraftStore } from '#app/core/storage/draft-store.ts';
import { type Draft, injectDraft } from '#app/core/storage/inject-draft.ts';
import { inTurn } from '#app/core/tabs/in-turn.ts';
import { OpenSorlaService } from '#app/session/open-sorla-service.ts';
import { ContentPublisher, type PublishCalls } from './content-publisher.ts';
import { type CreatedContent, CreatedContentService } from './created-content-service.ts';

interface PublishingDraftOptions {
  /** The storage key of the text. It may read signals. */
  readonly key: () => string;
  /** The text and everything else that is stored with it. */
  readonly drafts: readonly Pick<Draft<unknown>, 'isLoaded' | 'follow' | 'clear'>[];
  /** The text as it is stored. Another text is another draft. */
  readonly stored: () => object;
  /** The draft in the form in which an attempt to publish sends it. */
  readonly toSend: () => object;
  /** Merges the text into the saved content, which others may have changed, and may send it next. */
  readonly refresh: (isSending?: boolean) => Promise<void>;
  readonly prepare?: (store: DraftStore) => unknown;
}

export const createdKeyOf = (key: string) => `${key}~created`;

/** Lets a draft be published once, by one tab, and be cleared once people can see it. */
export function injectPublishingDraft({
  key,
  drafts: others,
  stored,
  toSend,
  refresh,
  prepare,
}: PublishingDraftOptions) {
  const createdContents = inject(CreatedContentService);
  const publisher = inject(ContentPublisher);
  const failures = inject(FailureService);
  const openSorla = inject(OpenSorlaService);
  const root = inject(RootService);
  const createdDraft = injectDraft<CreatedContent | null>({
    key: () => createdKeyOf(key()),
    empty: () => null,
    delay: 0,
    ...(prepare && { prepare }),
  });
  const drafts = [...others, createdDraft];
  const isRead = computed(() => drafts.every(draft => draft.isLoaded()));
  const clear = async () => {
    await Promise.all(drafts.map(draft => draft.clear()));
  };
  /** Reads what other tabs have stored. */
  const follow = async () =>
    (await Promise.all(drafts.map(draft => draft.follow()))).every(Boolean);
  /** Keeps the next text and its settings if another tab has begun them in the meantime. */
  const clearPublished = async (published: object) => {
    await follow();
    if (isDeepEqual(stored(), published)) await clear();
    else await createdDraft.clear();
  };

  /**
   * Clears a blocked draft that a manager has published since. Otherwise the author's next content
   * would begin with it.
   */
  const cleanUp = resource({
    params: () => (isRead() ? key() : undefined),
    loader: async () => {
      const created = createdDraft.value();
      if (!created?.placement) return;
      const wanted = { place: created.placement.place, draft: toSend() };
      const published = stored();
      try {
        const { step } = await createdContents.findNextStep(created, wanted);
        if (step === 'keep') await clearPublished(published);
      } catch (error) {
        failures.report(error);
      }
    },
  });

  return {
    /** New content that was saved but could not be placed or was blocked. */
    created: createdDraft.value.asReadonly(),
    isLoaded: computed(() => isRead() && !cleanUp.isLoading()),
    cleanUp,
    clear,
    clearPublished,

    /**
     * Publishes in only one tab at a time. Does nothing if another Sorla is open, or if the draft is no
     * longer the same when its turn comes, because another tab has published it. Rejects if that can't
     * be found out.
     */
    publishInTurn: (publish: () => Promise<void>): Promise<void> => {
      const publishHere = async () => {
        if (!(await openSorla.isShown())) return;
        const shown = stored();
        await inTurn(key(), async () => {
          if (!(await follow())) throw new Error('The draft could not be read again');
          if (!isDeepEqual(stored(), shown)) return;
          await refresh(true);
          try {
            await publish();
          } catch (error) {
            await readAfterFailure(refresh);
            throw error;
          }
        });
      };
      // Nobody can begin the next text or leave the page until this one is published.
      return root.addLoadingPromise(publishHere());
    },

    /**
     * Publishes new content in the feed, group or program that `place` identifies. Resolves to
     * undefined after a refusal that was shown.
     */
    publishNew: (place: string, calls: PublishCalls) =>
      publisher.publishNew({
        created: createdDraft.value,
        sent: { place, draft: toSend() },
        calls,
      }),
  };
}
