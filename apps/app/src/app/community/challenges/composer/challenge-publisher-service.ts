import { Service, computed, inject } from '@angular/core';
import { Router } from '@angular/router';
import { create } from '@bufbuild/protobuf';
import { toDate } from '#domain/date/proto-date-converters.ts';
import { toIModerationResult } from '#domain/moderation/moderation-result.ts';
import { ShortChallengeCardViewSchema } from '#generated/content_view';
import type { ModerationResult } from '#generated/moderation';
import { Challenge } from '#generated/services/challenge';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { isMissing } from '#wire/client/is-missing.ts';
import { ContentEvents } from '#app/community/content/content-events.ts';
import { ContentReportService } from '#app/community/content/content-report-service.ts';
import {
  ChallengeContentInfoService,
  type ChallengeRecord,
} from '#app/community/challenge-data/challenge-content-info-service.ts';
import { ChallengesRouteService } from '#app/community/challenge-data/challenges-route-service.ts';
import type {
  ContentManager,
  ContentPlacementResult,
} from '#app/community/publishing/content-manager.ts';
import {
  GroupContentManager,
  SorlaContentManager,
} from '#app/community/publishing/content-manager-service.ts';
import {
  CreatedContentService,
  type EarlierAttempt,
} from '#app/community/publishing/created-content-service.ts';
import {
  type PublishChanges,
  type PublishInfo,
  isScheduled,
} from '#app/community/publishing/publish-info.ts';
import { RootService } from '#app/core/loading/root-service.ts';
import { unlessInOtherTab } from '#app/core/tabs/in-turn.ts';
import { OpenSorlaService } from '#app/session/open-sorla-service.ts';
import { ChallengesMessages as messages } from '../challenges-messages.ts';
import { ChallengeComposerDraft, type ChallengeDraft } from './challenge-draft.ts';
import { assetOf, toRequest } from './challenge-request.ts';
import { ChallengeSuccessDialogService } from './challenge-success-dialog-service.ts';
import { ProgramContentManager } from './program-content-manager.ts';

const uploadedImage = (path: string) => ({ size: { raw: { path, width: 700, height: 400 } } });

const toResult = (contentContextHash: string, verdict?: ModerationResult) => ({
  contentContextHash,
  moderationResult: verdict ? toIModerationResult(verdict) : null,
});

/**
 * Saves the challenge and places it. The draft is kept until people can see the challenge, and
 * repeating an attempt is safe.
 */
@Service({ autoProvided: false })
export class ChallengePublisher {
  private readonly challenges = inject(ChallengeContentInfoService);
  private readonly client = grpcClient(Challenge);
  private readonly created = inject(CreatedContentService);
  private readonly draft = inject(ChallengeComposerDraft);
  private readonly events = inject(ContentEvents);
  private readonly inGroup = inject(GroupContentManager);
  private readonly inProgram = inject(ProgramContentManager);
  private readonly inSorla = inject(SorlaContentManager);
  private readonly openSorla = inject(OpenSorlaService);
  private readonly reports = inject(ContentReportService);
  private readonly root = inject(RootService);
  private readonly router = inject(Router);
  private readonly routes = inject(ChallengesRouteService);
  private readonly successDialog = inject(ChallengeSuccessDialogService);

  private readonly calls = injectCallRunner();
  readonly isPublishing = this.calls.isRunning;
  private isDone = false;

  readonly manager = computed<ContentManager>(() => {
    if (this.draft.programHash()) return this.inProgram;
    return this.draft.groupHash() ? this.inGroup : this.inSorla;
  });
  readonly context = computed(() => this.draft.groupHash() || this.draft.programHash() || null);

  /** The challenge as its short card will show it. */
  readonly card = computed(() => {
    const { title, body, type, color, allowedRoles, dueDate, banner, points } = this.draft.value();
    const image = banner && ('image' in banner ? banner.image : uploadedImage(banner.asset));
    return create(ShortChallengeCardViewSchema, {
      title,
      body,
      color,
      points,
      challengeType: type,
      allowedRoles: [...allowedRoles],
      commentsAllowed: true,
      ...(dueDate && { dueDate: toDate(dueDate) }),
      ...(image && { featuredImage: image }),
    });
  });

  /** `changes` contains the publish settings that differ from the stored ones. */
  async publish(info: PublishInfo, changes: PublishChanges): Promise<void> {
    if (this.isPublishing() || this.isDone) return;
    const failed = unlessInOtherTab(messages.PUBLISH_FAILED);
    await this.calls.run(() => this.attempt(info, changes), { failed });
  }

  /** Until the challenge is published, the next one would use the same draft. */
  mayLeave(): boolean {
    return this.isDone || !this.isPublishing();
  }

  private async attempt(info: PublishInfo, changes: PublishChanges): Promise<void> {
    // "Try again" may be pressed after the draft was published or discarded elsewhere.
    if (!this.draft.isValid()) return;
    const publish = async () => {
      const stored = this.draft.stored();
      const isNew = !this.draft.contentHash();
      const result = await (isNew ? this.create(info) : this.update(changes));
      if (result) await this.finish(result, info, isNew, stored);
    };
    const publishHere = async () => {
      // Otherwise the challenge would be published in another Sorla. The draft is kept.
      if (await this.openSorla.isShown()) await this.draft.publishInTurn(publish);
    };
    await this.root.addLoadingPromise(publishHere());
  }

  private async create(info: PublishInfo): Promise<ContentPlacementResult | undefined> {
    const draft = this.draft.value();
    const request = toRequest(draft);
    const sent = { place: this.draft.place(), draft: request };
    const before = this.draft.created();
    const earlier = before && (await this.created.findEarlier(before, sent));
    const saved = earlier && (await this.replace(earlier, draft, info));
    const { contentHash } = saved ? earlier.created : await this.client.new(request);
    this.draft.created.set(this.created.beginPlacing({ contentHash, sent }));
    // The answer names the placement of blocked content, which its author can't find otherwise.
    const contextHash =
      saved && (earlier.created.placement?.contextHash || saved.contentContextHash);
    if (contextHash) return toResult(contextHash, saved.moderationResult);
    // The manager shows failures itself.
    const placed = await this.manager().addContent(this.context(), contentHash, info);
    if (!placed) this.draft.created.set({ contentHash, sent });
    return placed;
  }

  /**
   * Updates the content that an earlier attempt has saved. Resolves to null if it no longer exists.
   */
  private async replace(
    { created: { contentHash, placement }, isPublished, isScheduled }: EarlierAttempt,
    draft: ChallengeDraft,
    info: PublishInfo,
  ) {
    const move = async () => {
      if (!placement) return;
      await this.manager().moveContent(this.context(), contentHash, info, placement.contextHash);
    };
    try {
      // Publishes corrected content at once, unless its new date is still to come.
      if (!isScheduled) await move();
      const saved = await this.save(contentHash, isPublished ? {} : draft);
      if (isScheduled) await move();
      return saved;
    } catch (error) {
      if (isMissing(error)) return null;
      throw error;
    }
  }

  private async update(changes: PublishChanges): Promise<ContentPlacementResult> {
    const contentHash = this.draft.contentHash();
    await this.draft.refresh();
    const saved = await this.save(contentHash, this.draft.changes());
    const updated = toResult(saved.contentContextHash, saved.moderationResult);
    const placed = Object.keys(changes).length
      ? await this.manager().moveContent(this.context(), contentHash, changes)
      : undefined;
    // The answer contains no verdict about a text that was refused earlier.
    return {
      ...updated,
      moderationResult: updated.moderationResult ?? placed?.moderationResult ?? null,
    };
  }

  /**
   * Merges the changes into the current challenge, since a colleague may have edited it meanwhile.
   */
  private async save(contentHash: string, changes: Partial<ChallengeRecord>) {
    const saved = await this.challenges.getContentInfo(contentHash);
    const request = toRequest({ ...saved, ...changes }, saved);
    return this.client.update({ ...request, contentHash });
  }

  private async finish(
    { contentContextHash, moderationResult }: ContentPlacementResult,
    info: PublishInfo,
    isNew: boolean,
    stored: object,
  ): Promise<void> {
    const { publishDate, unpublishDate } = info;
    const { color, banner, badge } = this.draft.value();
    const created = this.draft.created();
    const contentHash = created?.contentHash ?? this.draft.contentHash();
    const details = this.draft.linkTo(this.draft.detailsStep());
    this.isDone = true;
    if (created) {
      const placement = { contextHash: contentContextHash, place: this.draft.place() };
      this.draft.created.set({ ...created, placement });
    }
    let cleared: Promise<void> | undefined;
    const hasPassed = this.reports.handleVerdict(moderationResult, {
      contentHash,
      contextHash: contentContextHash,
      hasImage: [banner, badge].some(picture => !!assetOf(picture)),
      isScheduled: isScheduled(info),
      draft: {
        clear: () => (cleared = this.draft.clearPublished(stored)),
        open: () => {
          // The composer may still be open.
          this.isDone = false;
          return this.router.navigate(details);
        },
      },
      onOverride: () => this.events.emitContentFeedsUpdate(),
    });
    if (hasPassed) {
      const saved = { typeString: 'challenge', date: publishDate, endDate: unpublishDate, color };
      if (isNew) this.events.emitPostCreateSuccess(saved);
      else this.events.emitPostUpdateSuccess(saved);
      if (isNew) this.successDialog.open({ challengeId: contentContextHash });
    }
    this.events.emitContentFeedsUpdate();
    this.routes.returnFromChallenges();
    // Another tab may be waiting for its turn.
    await cleared;
  }
}
