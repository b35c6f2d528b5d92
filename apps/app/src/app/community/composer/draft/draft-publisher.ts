import { DestroyRef, Service, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { Code } from '@connectrpc/connect';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { CrudFormMessages } from '#ui/crud-form/crud-form-messages.ts';
import { callErrorOf } from '#ui/failure/failure-reason.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { SlSuccessDialogService } from '#ui/success/sl-success-dialog-service.ts';
import { ContentEvents } from '#app/community/content/content-events.ts';
import { ContentMetadataService } from '#app/community/content/content-metadata-service.ts';
import { ContentReportService } from '#app/community/content/content-report-service.ts';
import {
  ContentPublisher,
  type PublishedContent,
} from '#app/community/publishing/content-publisher.ts';
import { endsTooEarly } from '#app/community/publishing/publish-info.ts';
import { AnalyticsService } from '#app/core/analytics/analytics-service.ts';
import { unlessInOtherTab } from '#app/core/tabs/in-turn.ts';
import { ComposerMessages as messages } from '../composer-messages.ts';
import { ComposerRoute } from '../composer-route.ts';
import { ComposerDraft } from './composer-draft.ts';
import { DraftPlacer } from './draft-placer.ts';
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
  private readonly destroyRef = inject(DestroyRef);
  private readonly draft = inject<ComposerDraft>(ComposerDraft);
  private readonly events = inject(ContentEvents);
  private readonly failures = inject(FailureService);
  private readonly metadata = inject(ContentMetadataService);
  private readonly options = inject(PublishOptions);
  private readonly placer = inject(DraftPlacer);
  private readonly publisher = inject(ContentPublisher);
  private readonly reports = inject(ContentReportService);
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
    await this.draft.publishInTurn(() => this.saveAndPlace());
  }

  private findProblem(): string | undefined {
    const isNewInProgram = this.route.context() === 'program' && !this.draft.contentHash;
    if (isNewInProgram && !this.options.programOffset()) return messages.NO_PROGRAM_DATE;
    return endsTooEarly(this.options.info()) ? messages.UNPUBLISH_TOO_EARLY : undefined;
  }

  private async saveAndPlace(): Promise<void> {
    if (!this.draft.isValid()) {
      // The composer returns to the form, which shows what is wrong.
      this.draft.fields().markAsTouched();
      this.alerts.warning(CrudFormMessages.CHANGED_MEANWHILE);
      return;
    }
    const stored = this.draft.stored();
    const published = await (this.draft.contentHash ? this.update() : this.create());
    if (published) await this.finish(published, stored);
  }

  private create(): Promise<PublishedContent | undefined> {
    const { type, value } = this.draft;
    return this.draft.publishNew(this.route.place(), {
      placer: this.placer,
      create: () => type.submitNew(value()),
      replace: async contentHash =>
        type.replace(contentHash, value(), await type.load(contentHash)),
    });
  }

  private update(): Promise<PublishedContent | undefined> {
    const { contentHash, type, changes, saved } = this.draft;
    // Only in the Sorla's feed and in groups, the URL contains the placement.
    const contextHash = this.options.manager() ? this.route.placementHash() : '';
    return this.publisher.update(contentHash, contextHash, {
      placer: this.placer,
      replace: () => type.submitUpdate(contentHash, changes(), saved.value()!),
    });
  }

  private async finish(
    { contentHash, contentContextHash: contextHash, moderationResult: verdict }: PublishedContent,
    stored: object,
  ): Promise<void> {
    const { type, value } = this.draft;
    const typeString = this.route.typeString();
    const isNew = !this.draft.contentHash;
    const isBlockedEdit = !isNew && verdict?.allPassed === false;
    let publishedDraft = stored;
    const clear = () => this.draft.clearPublished(publishedDraft);
    let cleared: Promise<void> | undefined;
    const submission = {
      contentHash,
      contextHash,
      isScheduled: this.placer.isScheduled(),
      hasText: type.hasTextContent?.(value()) ?? true,
      hasImage: type.hasImageContent?.(value()) ?? false,
      emailContentSend: this.options.sendsEmail() ? this.options.email() : undefined,
      draft: {
        clear: () => (cleared = isBlockedEdit ? clear().then(() => this.leave()) : clear()),
        open: () => this.router.navigateByUrl(this.formUrl),
      },
      onOverride: () => this.events.emitContentFeedsUpdate(),
    };
    const dates = type.datesOf?.(value());

    this.metadata.clearContentMetadata(contentHash);
    this.isDone.set(true);
    if (verdict?.allPassed === false) {
      this.analytics.sendContentBlockedEvent({ type: typeString });
      if (isBlockedEdit) publishedDraft = await this.stayOpen();
      else await this.leave();
      this.reports.restartReportRelatedStreams();
      // Otherwise its author would still see the text before the blocked edit.
      this.events.emitContentFeedsUpdate();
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

  /**
   * Nobody sees a blocked edit, so the composer stays open until its author has decided, also over a
   * reload. Resolves to what is left of the draft.
   */
  private async stayOpen(): Promise<object> {
    this.isDone.set(false);
    this.options.markAsSaved();
    // What the author types next is compared with the blocked text.
    await this.draft.refresh().catch(this.failures.report);
    return this.draft.stored();
  }

  /** The user may have closed the composer and opened something else meanwhile. */
  private async leave(): Promise<void> {
    if (!this.destroyRef.destroyed) await this.route.close();
  }
}
