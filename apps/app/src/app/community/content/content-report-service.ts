import { Service, inject } from '@angular/core';
import { Router } from '@angular/router';
import { Subject } from 'rxjs';
import { toIModerationResult } from '#domain/moderation/moderation-result.ts';
import {
  MODERATION_FILTER_TYPES,
  type ModerationFilterType,
  ModerationStatus,
} from '#domain/moderation/moderation-status.ts';
import { moderationReasonText } from '#domain/moderation/moderation-reason.ts';
import type { ImageInfo } from '#generated/common';
import type {
  DetailedModerationResult,
  DetailedModerationResult_ProviderDetails as ProviderDetails,
  ModerationResult,
} from '#generated/moderation';
import { ContentReportManager } from '#generated/services/content_report_manager';
import { FailureService } from '#ui/failure/failure-service.ts';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';
import { StreamManager } from '#ui/stream-manager/stream-manager.ts';
import { SlSuccessDialogService } from '#ui/success/sl-success-dialog-service.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { expectOk } from '#wire/status/expect-ok.ts';
import { sessionSignal } from '#app/session/session-key.ts';
import {
  ModerationFailedService,
  REPORT_RELATED_STREAMS,
} from '#app/shell/moderation/moderation-failed-service.ts';
import { ContentMessages } from './content-messages.ts';
import { injectStoredMap } from './inject-stored-map.ts';
import {
  type ReportTarget,
  type Submission,
  injectVerdictHandler,
} from './inject-verdict-handler.ts';

interface Deletion {
  readonly reasons: readonly string[];
}

/**
 * Replaces an empty value in "report/:hash/:photoUuid", because empty segments are removed from
 * URLs.
 */
export const NO_CONTEXT_SEGMENT = '-';

/**
 * Reports content, resolves reports and publishes blocked content. It also knows which content is
 * reported or blocked.
 */
@Service()
export class ContentReportService {
  private readonly client = grpcClient(ContentReportManager);
  private readonly failures = inject(FailureService);
  private readonly moderationFailed = inject(ModerationFailedService);
  private readonly router = inject(Router);
  private readonly streams = inject(StreamManager);
  private readonly successDialog = inject(SlSuccessDialogService);

  private readonly reported = {
    contexts: injectStoredMap<{ resolved: boolean }>('reportedContextHashes_'),
    photos: injectStoredMap<{ resolved: boolean }>('reportedGalleryPhotoUuids_'),
  };
  private readonly deleted = {
    contexts: injectStoredMap<Deletion>('deletedContextHashes_'),
    photos: injectStoredMap<Deletion>('deletedPhotoGalleryUuids_'),
  };
  private readonly imageList = sessionSignal(() => ({
    images: [] as readonly ImageInfo[],
    moderationDetails: [] as readonly ProviderDetails[],
  }));
  private readonly reportUpdate = new Subject<void>();

  readonly onReportUpdate = this.reportUpdate.asObservable();

  readonly handleVerdict = injectVerdictHandler({
    setBlocked: target => this.setDeleted(target, []),
    forgetBlocked: target => this.forgetDeleted(target),
    recordOverride: target => this.recordOverride(target),
  });

  /** `reasonChoice` is 1 for "inappropriate" and 2 for "abusive". The caller shows failures. */
  async submitNew(target: ReportTarget, reasonChoice: 1 | 2, comment = ''): Promise<true> {
    const reasonIndex = reasonChoice + 1;
    const reason = moderationReasonText(reasonIndex).short;
    await expectOk(this.client.report({ ...target, reason, reasonIndex, comment }));
    this.setReportedUgc(target);
    this.restartReportRelatedStreams();
    return true;
  }

  async resolve(target: ReportTarget): Promise<boolean> {
    try {
      await expectOk(this.client.resolve(target));
    } catch (error) {
      this.failures.show(ContentMessages.RESOLVE_FAILED, error, () => this.resolve(target));
      return false;
    }
    this.successDialog.open({ text: ContentMessages.RESOLVED });
    this.setReportedUgc(target, true);
    this.restartReportRelatedStreams();
    return true;
  }

  /** Publishes blocked content after a confirmation. */
  async overrideAI(target: ReportTarget & { readonly contentHash?: string }): Promise<boolean> {
    const isPublished = await this.moderationFailed.overrideAI(target);
    if (isPublished) this.recordOverride(target);
    return isPublished;
  }

  /** For a new comment, which doesn't close the page. */
  handleContentModerationResult(
    result: ModerationResult | undefined,
    contextHash: string,
    follow: Pick<Submission, 'draft' | 'onOverride'> = {},
  ): boolean {
    const submission = { contextHash, hasImage: false, ...follow };
    return this.handleVerdict(result && toIModerationResult(result), submission);
  }

  /** The lists have the same order. The first blocked photo shows the notice. */
  handlePhotoModerationResults(
    results: readonly ModerationResult[],
    uuids: readonly string[],
  ): boolean {
    if (results.length !== uuids.length) {
      throw new Error('handleModerationResults missing galleryPhotoUuids for moderation results');
    }
    return results.every((result, index) =>
      this.handleVerdict(toIModerationResult(result), { galleryPhotoUuid: uuids[index]! }),
    );
  }

  restartReportRelatedStreams(): void {
    this.streams.restartStreams(REPORT_RELATED_STREAMS).catch(this.failures.report);
    this.reportUpdate.next();
  }

  /** Resolved reports don't count. */
  isReported(target: ReportTarget): boolean {
    const [list, id] = pick(this.reported, target);
    return list.get(id)?.resolved === false;
  }

  setReportedUgc(target: ReportTarget, resolved = false): void {
    const [list, id] = pick(this.reported, target);
    if (id) list.set(id, { resolved });
  }

  /** Replaces both lists of reported content with the backend's lists. */
  async retrieveReportedUgc(): Promise<void> {
    const { ugc } = await this.client.retrieveReportedUgc({});
    for (const wanted of Object.values(this.reported)) {
      const ids = ugc.map(one => pick(this.reported, one)).filter(([list]) => list === wanted);
      wanted.replaceAll(ids.map(([, id]) => [id, { resolved: false }]));
    }
  }

  /** REPORTED and RESOLVED are counts; PUBLISHED and DELETED are percentages. */
  async retrieveStats(global: boolean): Promise<Partial<Record<ModerationFilterType, number>>> {
    const { stat } = await expectOk(this.client.retrieveStats({ global }));
    const known = stat.filter(({ reportStat }) => reportStat in MODERATION_FILTER_TYPES);
    return Object.fromEntries(
      known.map(one => [MODERATION_FILTER_TYPES[one.reportStat]!, one.value]),
    );
  }

  getDeletedReasons(contextHash: string): Deletion | undefined {
    return this.deleted.contexts.get(contextHash);
  }

  /** Call this for content that is published, possibly by somebody else. */
  forgetDeleted(target: ReportTarget): void {
    const [list, id] = pick(this.deleted, target);
    if (list.get(id)) list.delete(id);
  }

  getDeletedPhotoReasons(uuid: string): Deletion | undefined {
    return this.deleted.photos.get(uuid);
  }

  hasGalleryPhotoBeenDeleted(uuid: string): boolean {
    return !!this.getDeletedPhotoReasons(uuid);
  }

  /**
   * Stores the state of an item on the moderation pages, so that its menu has the right entries.
   */
  recordModerationItem(item: DetailedModerationResult): void {
    const { status, contentContextHash, galleryPhotoUuid, contentHistory } = item;
    const target = galleryPhotoUuid ? { galleryPhotoUuid } : { contextHash: contentContextHash };
    this.setReportedUgc(target, status !== ModerationStatus.REPORTED);
    if (status !== ModerationStatus.DELETED && status !== ModerationStatus.BLOCKED) {
      this.forgetDeleted(target);
      return;
    }
    const reasons = contentHistory
      .filter(({ reasonindex }) => reasonindex > 0)
      .map(({ reasonindex }) => moderationReasonText(reasonindex).short);
    this.setDeleted(target, [...new Set(reasons)]);
  }

  openGalleryPhotoModerationLightbox(item: DetailedModerationResult): void {
    if (!item.galleryPhotoUuid) {
      throw new Error('openGalleryPhotoModerationLightbox() missing uuid for gallery photo');
    }
    this.recordModerationItem(item);
    void this.openOverlay(['gallery', item.galleryPhotoUuid]);
  }

  async openReportForm(contextHash: string): Promise<void> {
    await this.openOverlay(['report', contextHash, NO_CONTEXT_SEGMENT]);
  }

  /** Replaces the lightbox with the report form, in the browser's history too. */
  async backAndOpenReportOverlay(uuid: string): Promise<void> {
    await this.openOverlay(['report', NO_CONTEXT_SEGMENT, uuid], true);
  }

  get contentImageList(): readonly ImageInfo[] {
    return this.imageList().images;
  }

  async openImageList(list: ReturnType<typeof this.imageList>): Promise<void> {
    if (!list.images.length) throw new Error('Cannot open ImageList without any images');
    this.imageList.set(list);
    await this.openOverlay(['view', 'content', 'images']);
  }

  /** Returns the findings about a picture in the list of images, such as "A (0.88), B (0.1)". */
  getTagsForImageByFilePath(path: string): string | undefined {
    const details = this.imageList().moderationDetails.find(({ fileurl }) => fileurl === path);
    const tags = details?.imageTags.map(
      ({ key, value }) => `${key} (${Math.round(Number(value) * 100) / 100})`,
    );
    return tags?.length ? tags.join(', ') : undefined;
  }

  private setDeleted(target: ReportTarget, reasons: readonly string[]): void {
    const [list, id] = pick(this.deleted, target);
    if (id) list.set(id, { reasons });
  }

  private recordOverride(target: ReportTarget): void {
    this.forgetDeleted(target);
    this.reportUpdate.next();
  }

  private openOverlay(path: string[], replaceUrl = false): Promise<boolean> {
    const commands = ['/', { outlets: { [OverlayOutlet.OVERLAY]: path } }];
    return this.router.navigate(commands, { replaceUrl, queryParamsHandling: 'preserve' });
  }
}

/** A target with both hashes is stored under its context hash. */
function pick<List>(lists: { contexts: List; photos: List }, target: ReportTarget): [List, string] {
  const { contextHash, galleryPhotoUuid = '' } = target;
  return contextHash ? [lists.contexts, contextHash] : [lists.photos, galleryPhotoUuid];
}
