import { DestroyRef, Service, inject, signal } from '@angular/core';
import { toIModerationResult } from '#domain/moderation/moderation-result.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { SlSuccessDialogService } from '#ui/success/sl-success-dialog-service.ts';
import { ContentEmailService } from '#app/community/content/content-email-service.ts';
import { ContentEvents } from '#app/community/content/content-events.ts';
import { ContentMetadataService } from '#app/community/content/content-metadata-service.ts';
import { ContentReportService } from '#app/community/content/content-report-service.ts';
import type { ContentPlacementResult } from '#app/community/publishing/content-manager.ts';
import { AnalyticsService } from '#app/core/analytics/analytics-service.ts';
import { changedFields } from '#domain/equal/changed-fields.ts';
import { GroupsFacade } from '#app/shared/group-data/groups-facade.ts';
import { ComposerMessages as messages } from '../composer-messages.ts';
import { ComposerRoute } from '../composer-route.ts';
import { ComposerDraft } from './composer-draft.ts';
import { ProgramContentService } from './program-content-service.ts';
import { PublishOptions } from './publish-options.ts';

/** How long the message of success shows before the composer closes beneath it, in milliseconds. */
const EXIT_DELAY = 1000;
const NOT_FOUND = 5;

/** Saves the draft, places it and closes the composer. After a failure the draft stays, and another attempt is safe. */
@Service({ autoProvided: false })
export class DraftPublisher {
  private readonly alerts = inject(SystemAlertSnackBarService);
  private readonly analytics = inject(AnalyticsService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly draft = inject<ComposerDraft>(ComposerDraft);
  private readonly emails = inject(ContentEmailService);
  private readonly events = inject(ContentEvents);
  private readonly failures = inject(FailureService);
  private readonly groups = inject(GroupsFacade);
  private readonly metadata = inject(ContentMetadataService);
  private readonly options = inject(PublishOptions);
  private readonly programs = inject(ProgramContentService);
  private readonly reports = inject(ContentReportService);
  private readonly route = inject(ComposerRoute);
  private readonly success = inject(SlSuccessDialogService);

  readonly label = this.draft.contentHash ? messages.SAVE : messages.PUBLISH;
  readonly isPublishing = signal(false);
  /** The draft is gone, and the composer may close without a question. */
  readonly isDone = signal(false);

  /** Going on in the background, it keeps to the group whose pages were open at the start. */
  async publish(groupHash = this.groups.currentGroupHash()): Promise<void> {
    const problem = this.findProblem();
    if (problem) this.alerts.error(problem);
    if (problem || this.isPublishing() || this.isDone()) return;
    // A late "Try again" may come when the draft was published or discarded elsewhere.
    if (!this.draft.isValid()) return;
    this.isPublishing.set(true);
    try {
      await this.saveAndPlace(groupHash);
    } catch (error) {
      const { SAVE_FAILED, PUBLISH_FAILED } = messages;
      this.failures.show(this.draft.contentHash ? SAVE_FAILED : PUBLISH_FAILED, error, () =>
        this.publish(groupHash),
      );
    } finally {
      this.isPublishing.set(false);
    }
  }

  private findProblem(): string | undefined {
    const isNewInProgram = this.route.context() === 'program' && !this.draft.contentHash;
    if (isNewInProgram && !this.options.programOffset()) return messages.NO_PROGRAM_DATE;
    const { publishDate, unpublishDate } = this.options.info();
    const isTooEarly = publishDate && unpublishDate && unpublishDate < publishDate;
    return isTooEarly ? messages.UNPUBLISH_TOO_EARLY : undefined;
  }

  private async saveAndPlace(groupHash: string): Promise<void> {
    const saved = await this.save();
    const { contentHash, moderationResult } = saved;
    const verdict = moderationResult && toIModerationResult(moderationResult);
    const isRefused = verdict?.allPassed === false;
    // Refused content is placed too, so that it can be published in spite of the verdict.
    const placed = await this.place(contentHash, groupHash).catch((error: unknown) => {
      if (!isRefused) throw error;
      this.failures.report(error);
      return undefined;
    });
    if (placed === undefined && !isRefused) return;
    // Only the Sorla's feed and groups have placements in their URLs.
    const known = this.options.manager() ? this.route.placementHash() : saved.contentContextHash;
    const contextHash = placed?.contentContextHash || known;
    await this.finish(contentHash, contextHash, isRefused ? verdict : placed?.moderationResult);
  }

  private async save() {
    const { contentHash, type, value, changes, createdHash } = this.draft;
    const known = contentHash || createdHash();
    if (known) {
      try {
        const saved = await type.load(known);
        const wanted: object = { ...saved, ...(contentHash ? changes() : value()) };
        return await type.submitUpdate(known, changedFields(saved, wanted), saved);
      } catch (error) {
        // The half-published content of an earlier attempt may be gone by now.
        if (contentHash || (error as { code?: number }).code !== NOT_FOUND) throw error;
      }
    }
    const result = await type.submitNew(value());
    this.draft.keepCreated(result.contentHash);
    return result;
  }

  /** Resolves to undefined after a failure that was shown already, and to null where nothing is to be placed. */
  private async place(
    contentHash: string,
    groupHash: string,
  ): Promise<ContentPlacementResult | null | undefined> {
    const { manager, info, changes } = this.options;
    const [placer, placementHash] = [manager(), this.route.placementHash()];
    const offset = this.options.programOffset();
    if (offset && !this.draft.contentHash) {
      return this.programs.addContent(placementHash, contentHash, offset);
    }
    if (!placer) return null;
    if (!this.draft.contentHash) {
      const target = this.route.context() === 'group' ? groupHash : null;
      return placer.addContent(target, contentHash, info());
    }
    const { commentRoleTypes, ...dates } = changes();
    const moved = await placer.moveContent(null, contentHash, dates, placementHash);
    await placer.setCommentingRoles(contentHash, commentRoleTypes ?? null);
    return moved;
  }

  private async finish(
    contentHash: string,
    contextHash: string,
    verdict: ContentPlacementResult['moderationResult'] | undefined,
  ): Promise<void> {
    const { type, value } = this.draft;
    const isRefused = verdict?.allPassed === false;
    const emailContentSend = this.options.sendsEmail() ? this.options.email() : undefined;
    const typeString = this.route.typeString();
    const isNew = !this.draft.contentHash;
    const submission = {
      contentHash,
      contextHash,
      hasText: type.hasTextContent?.(value()) ?? true,
      hasImage: type.hasImageContent?.(value()) ?? false,
      emailContentSend,
      onOverride: () => this.events.emitContentFeedsUpdate(),
    };
    const dates = type.datesOf?.(value());

    this.metadata.clearContentMetadata(contentHash);
    this.isDone.set(true);
    await this.draft.clear();
    if (isRefused) {
      this.analytics.sendContentBlockedEvent({ type: typeString });
      await this.leave();
      this.reports.restartReportRelatedStreams();
      this.reports.handleVerdict(verdict, submission);
      return;
    }
    if (isNew) this.analytics.sendContentCreatedEvent({ type: typeString, success: true });
    if (this.route.context() === 'sorla')
      this.events.emitPostCreateSuccess({ typeString, ...dates });
    this.events.emitContentFeedsUpdate();
    if (emailContentSend) void this.emails.send(contentHash, emailContentSend);
    this.success.open({ text: isNew ? messages.PUBLISHED : messages.SAVED });
    setTimeout(() => void this.leave(), EXIT_DELAY);
  }

  /** The user may have closed the composer already, and opened something else in its place. */
  private async leave(): Promise<void> {
    if (!this.destroyRef.destroyed) await this.route.close();
  }
}
