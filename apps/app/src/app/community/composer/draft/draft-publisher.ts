import { DestroyRef, Service, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { Code } from '@connectrpc/connect';
import { toIModerationResult } from '#domain/moderation/moderation-result.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { CrudFormMessages } from '#ui/crud-form/crud-form-messages.ts';
import { callErrorOf, mayBeSaved } from '#ui/failure/failure-reason.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { SlSuccessDialogService } from '#ui/success/sl-success-dialog-service.ts';
import { isMissing } from '#wire/client/is-missing.ts';
import { ContentEvents } from '#app/community/content/content-events.ts';
import { ContentMetadataService } from '#app/community/content/content-metadata-service.ts';
import { ContentReportService } from '#app/community/content/content-report-service.ts';
import type { ContentPlacementResult } from '#app/community/publishing/content-manager.ts';
import {
  CreatedContentService,
  type EarlierAttempt,
  type SentDraft,
} from '#app/community/publishing/created-content-service.ts';
import { isScheduled } from '#app/community/publishing/publish-info.ts';
import { AnalyticsService } from '#app/core/analytics/analytics-service.ts';
import { RootService } from '#app/core/loading/root-service.ts';
import { unlessInOtherTab } from '#app/core/tabs/in-turn.ts';
import { OpenSorlaService } from '#app/session/open-sorla-service.ts';
import { changedFields } from '#domain/equal/changed-fields.ts';
import { ComposerMessages as messages } from '../composer-messages.ts';
import { ComposerRoute } from '../composer-route.ts';
import { ComposerDraft } from './composer-draft.ts';
import { ProgramContentService } from './program-content-service.ts';
import { PublishOptions } from './publish-options.ts';

/** How long the success message is shown before the composer closes, in milliseconds. */
const EXIT_DELAY = 1000;

/**
 * Saves the draft, places it and closes the composer. The draft is kept until people can see the
 * content, and repeating an attempt is safe.
 */
@Service({ autoProvided: false })
export class DraftPublisher {
  private readonly alerts = inject(SystemAlertSnackBarService);
  private readonly analytics = inject(AnalyticsService);
  private readonly created = inject(CreatedContentService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly draft = inject<ComposerDraft>(ComposerDraft);
  private readonly events = inject(ContentEvents);
  private readonly failures = inject(FailureService);
  private readonly metadata = inject(ContentMetadataService);
  private readonly openSorla = inject(OpenSorlaService);
  private readonly options = inject(PublishOptions);
  private readonly programs = inject(ProgramContentService);
  private readonly reports = inject(ContentReportService);
  private readonly root = inject(RootService);
  private readonly route = inject(ComposerRoute);
  private readonly router = inject(Router);
  private readonly success = inject(SlSuccessDialogService);

  /**
   * The URL of the form, including the page below. The user may have left when the verdict arrives.
   */
  private readonly formUrl = this.route.urlOf('form');

  private readonly calls = injectCallRunner();

  readonly label = this.draft.contentHash ? messages.SAVE : messages.PUBLISH;
  readonly isPublishing = this.calls.isRunning;
  /** True when the content is saved. The composer then closes without a question. */
  readonly isDone = signal(false);

  async publish(): Promise<void> {
    if (this.isPublishing() || this.isDone()) return;
    const failed = this.draft.contentHash ? messages.SAVE_FAILED : messages.PUBLISH_FAILED;
    await this.calls.run(() => this.attempt(), {
      // Only the number of text messages is limited.
      failed: error =>
        callErrorOf(error)?.code === Code.ResourceExhausted
          ? messages.SMS_USED_UP
          : unlessInOtherTab(failed)(error),
    });
  }

  private async attempt(): Promise<void> {
    const problem = this.findProblem();
    if (problem) this.alerts.error(problem);
    // "Try again" may be pressed after the draft was published or discarded elsewhere.
    if (problem || !this.draft.isValid()) return;
    const publish = async () => {
      // Otherwise the content would be published in another Sorla. The draft is kept.
      if (!(await this.openSorla.isShown())) return;
      await this.draft.publishInTurn(() => this.saveAndPlace());
    };
    // Nobody can begin the next text or leave the page until this one is published.
    await this.root.addLoadingPromise(publish());
  }

  private findProblem(): string | undefined {
    const isNewInProgram = this.route.context() === 'program' && !this.draft.contentHash;
    if (isNewInProgram && !this.options.programOffset()) return messages.NO_PROGRAM_DATE;
    const { publishDate, unpublishDate } = this.options.info();
    const isTooEarly = publishDate && unpublishDate && unpublishDate < publishDate;
    return isTooEarly ? messages.UNPUBLISH_TOO_EARLY : undefined;
  }

  private async saveAndPlace(): Promise<void> {
    const { created } = this.draft;
    await this.draft.refresh();
    if (!this.draft.isValid()) {
      // The composer returns to the form, which shows what is wrong.
      this.draft.fields().markAsTouched();
      this.alerts.warning(CrudFormMessages.CHANGED_MEANWHILE);
      return;
    }
    const place = this.route.place();
    const stored = this.draft.stored();
    const sent = { place, draft: this.draft.value() };
    const before = created();
    const earlier = before && (await this.created.findEarlier(before, sent));
    if (before) created.set(earlier?.created ?? null);
    const saved = await this.save(sent, earlier);
    const { contentHash, moderationResult } = saved;
    const verdict = moderationResult && toIModerationResult(moderationResult);
    const isRefused = verdict?.allPassed === false;
    const placement = !earlier?.isScheduled && created()?.placement;
    // Blocked content is placed too, so that it can be published despite the verdict.
    const placed = placement
      ? { contentContextHash: placement.contextHash, moderationResult: null }
      : await this.placeSaved(contentHash).catch((error: unknown) => {
          if (!isRefused) throw error;
          this.failures.report(error);
          return undefined;
        });
    if (placed === undefined && !isRefused) return;
    // Only in the Sorla's feed and in groups, the URL contains the placement.
    const known = this.options.manager() ? this.route.placementHash() : saved.contentContextHash;
    const contextHash = placed?.contentContextHash || known;
    if (placed && !this.draft.contentHash) {
      created.set({ contentHash, sent, placement: { contextHash, place } });
    }
    const clear = () => this.draft.clearPublished(stored);
    const result = isRefused ? verdict : placed?.moderationResult;
    await this.finish(contentHash, contextHash, result, clear);
  }

  private async save(sent: SentDraft, earlier: EarlierAttempt | null) {
    const { contentHash, type, created } = this.draft;
    const known = contentHash || created()?.contentHash;
    if (known) {
      try {
        const saved = contentHash ? this.draft.saved.value()! : await type.load(known);
        // Publishes corrected content at once, unless its new date is still to come.
        if (created()?.placement && !earlier?.isScheduled) await this.place(known);
        if (earlier?.isPublished) return { contentHash: known, contentContextHash: '' };
        const changes = changedFields(saved, { ...saved, ...sent.draft });
        const result = await type.submitUpdate(known, changes, saved);
        if (!contentHash) this.recordUpdate(result.contentContextHash, sent);
        return result;
      } catch (error) {
        // The content that an earlier attempt saved may have been deleted meanwhile.
        if (contentHash || !isMissing(error)) throw error;
      }
    }
    const result = await type.submitNew(sent.draft);
    created.set({ contentHash: result.contentHash, sent });
    return result;
  }

  /** The answer names the placement of blocked content, which its author can't find otherwise. */
  private recordUpdate(contextHash: string, sent: SentDraft): void {
    const placement = contextHash ? { placement: { contextHash, place: sent.place } } : {};
    this.draft.created.update(before => before && { ...placement, ...before, sent });
  }

  private async placeSaved(contentHash: string) {
    const { created } = this.draft;
    let isAnswered = true;
    created.update(before => before && this.created.beginPlacing(before));
    try {
      return await this.place(contentHash);
    } catch (error) {
      isAnswered = !mayBeSaved(error);
      throw error;
    } finally {
      if (isAnswered) created.update(before => before && this.created.endPlacing(before));
    }
  }

  /**
   * Moves content that already has a place. Resolves to undefined after a failure that was shown,
   * and to null if there is nothing to place.
   */
  private async place(contentHash: string): Promise<ContentPlacementResult | null | undefined> {
    const { manager, info, changes, programOffset } = this.options;
    const isNew = !this.draft.contentHash;
    const [placer, offset] = [manager(), programOffset()];
    const placementHash = isNew
      ? this.draft.created()?.placement?.contextHash
      : this.route.placementHash();
    if (offset && isNew) {
      const isPlaced = placementHash !== undefined;
      return this.programs.place(this.route.placementHash(), contentHash, offset, isPlaced);
    }
    if (!placer) return null;
    const target = (isNew && this.route.groupHash()) || null;
    if (placementHash === undefined) return placer.addContent(target, contentHash, info());
    const { commentRoleTypes: _, ...dates } = changes();
    const moved = await placer.moveContent(target, contentHash, dates, placementHash);
    await placer.setCommentingRoles(contentHash, changes());
    return moved;
  }

  private async finish(
    contentHash: string,
    contextHash: string,
    verdict: ContentPlacementResult['moderationResult'] | undefined,
    clear: () => Promise<void>,
  ): Promise<void> {
    const { type, value } = this.draft;
    const typeString = this.route.typeString();
    const isNew = !this.draft.contentHash;
    let cleared: Promise<void> | undefined;
    const submission = {
      contentHash,
      contextHash,
      isScheduled: isScheduled(this.options.info()),
      hasText: type.hasTextContent?.(value()) ?? true,
      hasImage: type.hasImageContent?.(value()) ?? false,
      emailContentSend: this.options.sendsEmail() ? this.options.email() : undefined,
      draft: {
        clear: () => (cleared = clear()),
        open: () => this.router.navigateByUrl(this.formUrl),
      },
      onOverride: () => this.events.emitContentFeedsUpdate(),
    };
    const dates = type.datesOf?.(value());

    this.metadata.clearContentMetadata(contentHash);
    this.isDone.set(true);
    if (verdict?.allPassed === false) {
      this.analytics.sendContentBlockedEvent({ type: typeString });
      await this.leave();
      this.reports.restartReportRelatedStreams();
    }
    if (!this.reports.handleVerdict(verdict, submission)) return;
    // Another tab may be waiting for its turn.
    await cleared;
    if (isNew) this.analytics.sendContentCreatedEvent({ type: typeString, success: true });
    if (this.route.context() === 'sorla')
      this.events.emitPostCreateSuccess({ typeString, ...dates });
    this.events.emitContentFeedsUpdate();
    const published = submission.isScheduled ? messages.SCHEDULED : messages.PUBLISHED;
    this.success.open({ text: isNew ? published : messages.SAVED });
    setTimeout(() => void this.leave(), EXIT_DELAY);
  }

  /** The user may have closed the composer and opened something else meanwhile. */
  private async leave(): Promise<void> {
    if (!this.destroyRef.destroyed) await this.route.close();
  }
}
