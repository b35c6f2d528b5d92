import { Service, inject } from '@angular/core';
import { correctedTime } from '#domain/date/corrected-time.ts';
import { isDeepEqual } from '#domain/equal/is-deep-equal.ts';
import type { ContentMetadata } from '#generated/content_base';
import { ContentCleanup } from '#generated/services/content_cleanup';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { isMissing } from '#wire/client/is-missing.ts';
import { ContentDataCacheService } from '#app/community/content/content-data-cache-service.ts';
import { ContentMetadataService } from '#app/community/content/content-metadata-service.ts';
import {
  type CreatedState,
  PUBLISH_STEPS,
  type PublishStep,
  type WantedText,
} from './publish-steps.ts';

/** What an attempt to publish sends, and the feed, group or program for it in the composer's form. */
export interface SentDraft {
  readonly place: string;
  readonly draft: object;
}

/** New content that an earlier attempt to publish has saved. The device keeps it with the draft. */
export interface CreatedContent {
  readonly contentHash: string;
  /** Kept for comparison, because pictures look different once they are stored. */
  readonly sent?: SentDraft;
  /** What is replacing the saved text, until the answer arrives. */
  readonly sending?: SentDraft;
  /** The visit of the page that has begun to place the content, until the answer arrives. */
  readonly placedBy?: string;
  /** Set once it is known where the content was placed. */
  readonly placement?: { readonly contextHash: string; readonly place: string };
}

interface Found {
  readonly state: CreatedState;
  /** Identifies the place of the content. In programs it may be unknown, and so empty. */
  readonly contextHash: string;
}

export interface NextStep extends Pick<Found, 'contextHash'> {
  readonly step: PublishStep;
}

/**
 * How long to look for content that was being placed when the page was reloaded, and how often. In
 * milliseconds.
 */
const LONGEST_SEARCH = 10_000;
const SEARCH_PAUSE = 1000;

/** Finds out what has become of content that an earlier attempt to publish has saved. */
@Service()
export class CreatedContentService {
  private readonly cards = inject(ContentDataCacheService);
  private readonly cleanup = grpcClient(ContentCleanup);
  private readonly metadata = inject(ContentMetadataService);
  private readonly visit = crypto.randomUUID();

  /** Store the returned note before the content is placed. After a reload, `findNextStep` needs it. */
  beginPlacing(created: CreatedContent): CreatedContent {
    return { ...created, placedBy: this.visit };
  }

  /** Returns what "Publish" does now. `created` is the note of the earlier attempt. */
  async findNextStep(created: CreatedContent | null, wanted: SentDraft): Promise<NextStep> {
    const { state, contextHash } = await this.find(created, wanted.place);
    return { step: PUBLISH_STEPS[state][compareText(created, wanted)], contextHash };
  }

  /** Call this before new content takes its place. Otherwise a moderator could publish both. */
  async delete(contentHash: string): Promise<void> {
    const query = { case: 'contentHash', value: contentHash } as const;
    await this.cleanup.delete({ query }).catch((error: unknown) => {
      // It has no place yet, or somebody has deleted it.
      if (!isMissing(error)) throw error;
    });
  }

  private async find(created: CreatedContent | null, place: string): Promise<Found> {
    const { placement, sent, sending, placedBy = this.visit } = created ?? {};
    const former = placement ?? sent ?? sending;
    if (!created || (former && former.place !== place))
      return { state: 'not saved', contextHash: '' };
    const isCutOff = !placement && placedBy !== this.visit;
    const metadata = await this.findMetadata(created, isCutOff ? LONGEST_SEARCH : 0);
    // The page may have been reloaded before it learned that the content was placed.
    const contextHash = placement?.contextHash || metadata?.contentContextHash || '';
    if (!placement && !contextHash) return { state: 'saved', contextHash };
    // It may have been deleted. Replacing it finds that out.
    if (!metadata) return { state: 'blocked', contextHash };
    const isBlocked =
      metadata.disableActions ?? (await this.isBlockedInCard(contextHash, created.contentHash));
    return { state: stateOf(metadata, isBlocked), contextHash };
  }

  /** Some backends give the verdict only in a post's card. Returns undefined for other kinds. */
  private async isBlockedInCard(
    contextHash: string,
    contentHash: string,
  ): Promise<boolean | undefined> {
    const card = await this.cards.retrieveContent({ contextHash, contentHash });
    // Only moderators get the card of blocked content, not its author.
    if (!card) return true;
    const { value } = card.view;
    return value && 'disableActions' in value ? value.disableActions : undefined;
  }

  private async findMetadata(
    created: CreatedContent,
    longestSearch: number,
  ): Promise<ContentMetadata | undefined> {
    const { contentHash, placement } = created;
    const contentContextHash = placement?.contextHash;
    try {
      return await this.metadata.fetchContentMetadata({ contentHash, contentContextHash });
    } catch (error) {
      if (!isMissing(error)) throw error;
      if (longestSearch <= 0) return undefined;
    }
    await new Promise(resolve => setTimeout(resolve, SEARCH_PAUSE));
    return this.findMetadata(created, longestSearch - SEARCH_PAUSE);
  }
}

/** Returns the state of content that has a place. */
function stateOf(
  { publishTimestamp }: ContentMetadata,
  isBlocked: boolean | undefined,
): CreatedState {
  if (isBlocked) return 'blocked';
  const isPassed = isBlocked === false;
  const isScheduled = publishTimestamp > correctedTime().getTime();
  if (isScheduled) return isPassed ? 'scheduled' : 'blocked';
  return isPassed ? 'visible' : 'placed';
}

function compareText(created: CreatedContent | null, wanted: SentDraft): WantedText {
  if (isDeepEqual(created?.sent, wanted)) return 'saved';
  return isDeepEqual(created?.sending, wanted) ? 'sent' : 'changed';
}
