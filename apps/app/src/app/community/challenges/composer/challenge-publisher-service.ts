/*
 * Sends the draft to the server, places the challenge in its feed, group or program, and winds up
 * the composer. `publish` passes an attempt to the call runner; the attempt waits for its turn,
 * creates or updates the challenge, and gives the result to `finish`. That step handles the
 * moderation verdict, emits the events and leaves the composer or keeps it open. `isDone` and
 * `isPublishing` together refuse a second start, and they also decide whether the composer may be
 * left.
 */
import { Service, computed, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { create } from '@bufbuild/protobuf';
import { toDate } from '#domain/date/proto-date-converters.ts';
import { ShortChallengeCardViewSchema } from '#generated/content_view';
import { Challenge } from '#generated/services/challenge';
import { FailureService } from '#ui/failure/failure-service.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { ContentEvents } from '#app/community/content/content-events.ts';
import { ContentReportService } from '#app/community/content/content-report-service.ts';
import {
  ChallengeContentInfoService,
  type ChallengeRecord,
} from '#app/community/challenge-data/challenge-content-info-service.ts';
import { ChallengesRouteService } from '#app/community/challenge-data/challenges-route-service.ts';
import type { ContentManager } from '#app/community/publishing/content-manager.ts';
import {
  GroupContentManager,
  SorlaContentManager,
} from '#app/community/publishing/content-manager-service.ts';
import {
  type ContentPlacer,
  ContentPublisher,
  type PublishedContent,
} from '#app/community/publishing/content-publisher.ts';
import {
  type PublishChanges,
  type PublishInfo,
  isScheduled,
} from '#app/community/publishing/publish-info.ts';
import { unlessInOtherTab } from '#app/core/tabs/in-turn.ts';
import { ChallengesMessages as messages } from '../challenges-messages.ts';
import { ChallengeComposerDraft } from './challenge-draft.ts';
import { assetOf, toRequest } from './challenge-request.ts';
import { ChallengeSuccessDialogService } from './challenge-success-dialog-service.ts';
import { ProgramContentManager } from './program-content-manager.ts';

/**
 * Gives a picture that is known only by its asset path the same shape as a loaded image, so that
 * the card can show either.
 */
const uploadedImage = (path: string) => ({ size: { raw: { path, width: 700, height: 400 } } });

/**
 * The answer when no publish settings have to be sent. It carries no verdict, and `finish` takes
 * an edit for blocked only if a verdict says `allPassed: false`.
 */
const UNMOVED = { contentContextHash: '', moderationResult: null };

/**
 * Saves the challenge and places it. The draft is kept until people can see the challenge, and
 * repeating an attempt is safe.
 */
@Service({ autoProvided: false })
export class ChallengePublisher {
  private readonly challenges = inject(ChallengeContentInfoService);
  private readonly client = grpcClient(Challenge);
  private readonly draft = inject(ChallengeComposerDraft);
  private readonly events = inject(ContentEvents);
  private readonly failures = inject(FailureService);
  private readonly inGroup = inject(GroupContentManager);
  private readonly inProgram = inject(ProgramContentManager);
  private readonly inSorla = inject(SorlaContentManager);
  private readonly publisher = inject(ContentPublisher);
  private readonly reports = inject(ContentReportService);
  private readonly router = inject(Router);
  private readonly routes = inject(ChallengesRouteService);
  private readonly successDialog = inject(ChallengeSuccessDialogService);

  private readonly calls = injectCallRunner();
  readonly isPublishing = this.calls.isRunning;
  /**
   * Set once the server has accepted the challenge, so that `publish` does nothing even after the
   * runner is idle again. It is taken back when the author goes on editing, which happens after a
   * blocked edit or when the draft is reopened.
   */
  private isDone = false;
  /**
   * The publish settings of the attempts that have failed. They may be saved nevertheless, because they
   * are sent before or after the text.
   */
  readonly failed = signal<readonly PublishInfo[]>([]);

  readonly manager = computed<ContentManager>(() => {
    if (this.draft.programHash()) return this.inProgram;
    return this.draft.groupHash() ? this.inGroup : this.inSorla;
  });
  /**
   * Null exactly when the route names neither a group nor a program, which is also when `manager`
   * chooses the one for the whole Sorla.
   */
  readonly context = computed(() => this.draft.groupHash() || this.draft.programHash() || null);

  /** The challenge as its short card will show it. */
  readonly card = computed(() => {
    const { title, body, type, color, allowedRoles, dueDate, banner, points } = this.draft.value();
    // Stays null without a banner, and the spread below then adds no `featuredImage`.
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
    const isPublished = await this.calls.run(() => this.attempt(info, changes), { failed });
    // The publish step compares later edits with these settings as well, so they must be kept for
    // each failed attempt and not just for the latest.
    if (!isPublished) this.failed.update(all => [...all, info]);
  }

  /** Until the challenge is published, the next one would use the same draft. */
  mayLeave(): boolean {
    // `finish` leaves while its own attempt is still running. `isPublishing` alone would refuse
    // that, so `isDone` has to be asked as well.
    return this.isDone || !this.isPublishing();
  }

  private async attempt(info: PublishInfo, changes: PublishChanges): Promise<void> {
    // "Try again" may be pressed after the draft was published or discarded elsewhere.
    if (!this.draft.isValid()) return;
    await this.draft.publishInTurn(async () => {
      // Taken before anything is sent. `finish` clears the draft by this snapshot, and not by what
      // the draft contains after the requests.
      const stored = this.draft.stored();
      const isNew = !this.draft.contentHash();
      const result = await (isNew ? this.create(info) : this.update(info, changes));
      // Without a result the draft is neither cleared nor left, and `isDone` stays false, so the
      // author can try again.
      if (result) await this.finish(result, info, isNew, stored);
    });
  }

  /**
   * Reads the draft once, so that creating and replacing within one attempt send the same text.
   * `info` is passed twice because a new challenge has no stored settings to differ from, so all
   * of its settings count as changes.
   */
  private create(info: PublishInfo): Promise<PublishedContent | undefined> {
    const draft = this.draft.value();
    return this.draft.publishNew(this.draft.place(), {
      placer: this.placerFor(info, info),
      create: () => this.client.new(toRequest(draft)),
      replace: contentHash => this.save(contentHash, draft),
    });
  }

  /**
   * Unlike `create`, this sends only what the author has changed, for the text as well as for the
   * publish settings. Whatever a colleague has changed in other fields is thus kept.
   */
  private update(info: PublishInfo, changes: PublishChanges) {
    return this.publisher.update(this.draft.contentHash(), '', {
      placer: this.placerFor(info, changes),
      replace: contentHash => this.save(contentHash, this.draft.changes()),
    });
  }

  private placerFor(info: PublishInfo, changes: PublishChanges): ContentPlacer {
    // Read once and kept by the callbacks below, so that a change of the route during the attempt
    // cannot send the challenge to another place.
    const [manager, context] = [this.manager(), this.context()];
    return {
      isScheduled: () => isScheduled(info),
      // The manager shows refusals itself.
      place: contentHash => manager.addContent(context, contentHash, info),
      // An edit of the text alone comes with `{}` and skips the request. A single changed setting
      // is enough to send it.
      move: async (contentHash, contextHash) =>
        Object.keys(changes).length
          ? manager.moveContent(context, contentHash, changes, contextHash)
          : UNMOVED,
    };
  }

  /**
   * Merges the changes into the current challenge, since a colleague may have edited it meanwhile.
   */
  private async save(contentHash: string, changes: Partial<ChallengeRecord>) {
    const saved = await this.challenges.getContentInfo(contentHash);
    // The saved challenge is also the second argument, because pictures are compared with it. A
    // banner with the asset `a` on both sides is left out, which keeps it, while null against a
    // saved `a` becomes an empty `bannerHash`, which removes it.
    const request = toRequest({ ...saved, ...changes }, saved);
    return this.client.update({ ...request, contentHash });
  }

  private async finish(
    { contentHash, contentContextHash, moderationResult }: PublishedContent,
    info: PublishInfo,
    isNew: boolean,
    stored: object,
  ): Promise<void> {
    const { publishDate, unpublishDate } = info;
    // Read before the draft is cleared, since the color is still needed for the events afterwards.
    const { color, banner, badge } = this.draft.value();
    // For a new photo challenge in the group `g1`, this gives `/challenge`, `g`, `g1`, `create`,
    // `photo`. For an existing one the step is empty and the commands end with its hash.
    const details = this.draft.linkTo(this.draft.detailsStep());
    this.isDone = true;
    let cleared: Promise<void> | undefined;
    let publishedDraft = stored;
    // Reads `publishedDraft` only when it is called, so after a blocked edit it uses the newer
    // snapshot from below.
    const clear = () => this.draft.clearPublished(publishedDraft);
    // Only an explicit false counts, so an edit without a verdict is not blocked. A new challenge
    // that fails moderation is not an edit, and the composer is left as usual.
    const isBlockedEdit = !isNew && moderationResult?.allPassed === false;
    const leave = () => this.routes.returnFromChallenges();
    if (isBlockedEdit) {
      // What its author changes next is compared with the blocked challenge.
      await this.draft.refresh().catch(this.failures.report);
      // Drops the changed settings of all places, not just of the present one. The snapshot has to
      // be taken after the refresh, because the refresh may alter what is stored.
      this.draft.patch({ publish: {} });
      publishedDraft = this.draft.stored();
    }
    const hasPassed = this.reports.handleVerdict(moderationResult, {
      contentHash,
      contextHash: contentContextHash,
      hasImage: [banner, badge].some(picture => !!assetOf(picture)),
      isScheduled: isScheduled(info),
      draft: {
        // The promise is kept so that the end of this method can wait for it. After a blocked edit
        // the composer is still open, so clearing also has to leave it, and in this order.
        clear: () => (cleared = isBlockedEdit ? clear().then(leave) : clear()),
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
      // These events announce a success and therefore need a passed verdict, while the feeds are
      // updated below in either case.
      if (isNew) this.events.emitPostCreateSuccess(saved);
      else this.events.emitPostUpdateSuccess(saved);
      // With an empty context hash, which the program manager returns from `addContent`, the
      // dialog opens without its invite button.
      if (isNew) this.successDialog.open({ challengeId: contentContextHash });
    }
    this.events.emitContentFeedsUpdate();
    // Nobody sees a blocked edit, so the composer stays open until its author has decided, also over a
    // reload.
    if (isBlockedEdit) this.isDone = false;
    else leave();
    // Another tab may be waiting for its turn.
    await cleared;
  }
}
