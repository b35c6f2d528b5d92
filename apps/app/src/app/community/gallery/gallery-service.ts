import { type ResourceRef, Service, inject, resource } from '@angular/core';
import type { GalleryItem, SorlaGallerySummaryResponse } from '#generated/gallery';
import { SorlaGallery } from '#generated/services/sorla_gallery';
import { FailureService } from '#ui/failure/failure-service.ts';
import { StreamManager } from '#ui/stream-manager/stream-manager.ts';
import { refreshOn } from '#ui/stream-manager/refresh-on.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { ContentReportService } from '#app/community/content/content-report-service.ts';
import type { GalleryScope } from './gallery-scope.ts';

/**
 * The name of the gallery page's live list. It is restarted when a photo is reported, resolved or
 * published.
 */
export const GALLERY_FEED = 'GalleryFeed';
/**
 * The name of the lists of an event's photos and of all summaries. They are restarted when photos
 * are added or deleted.
 */
export const GALLERY_EVENT_STREAM = 'GalleryPhotoEventStream';

export interface GalleryPhotoDraft {
  /** HTML. */
  readonly description: string;
  /** The assets of the pictures. Each becomes a photo. */
  readonly imageAssets: readonly string[];
  readonly taggedGroups: readonly string[];
  readonly taggedPeople: readonly string[];
  /** The content hashes of events. */
  readonly taggedContent: readonly string[];
}

@Service()
export class GalleryService {
  private readonly failures = inject(FailureService);
  private readonly reports = inject(ContentReportService);
  private readonly streams = inject(StreamManager);

  /** For `sl-stream-scroller`. */
  readonly client = grpcClient(SorlaGallery);

  async getPhoto(galleryPhotoUuid: string): Promise<GalleryItem> {
    const { photo } = await this.client.getPhoto({ galleryPhotoUuid });
    if (photo) return photo;
    throw new Error(`No photo ${galleryPhotoUuid}`);
  }

  /**
   * Resolves to whether all photos passed the moderation. If they didn't, the author has seen a
   * message.
   */
  async addPhoto(draft: GalleryPhotoDraft): Promise<boolean> {
    const { galleryPhotoUuid, moderationResult } = await this.client.create({
      description: draft.description,
      imageAsset: [...draft.imageAssets],
      tag: [
        ...draft.taggedGroups.map(groupHash => ({
          tag: { case: 'groupTag' as const, value: { groupHash } },
        })),
        ...draft.taggedPeople.map(personHash => ({
          tag: { case: 'personTag' as const, value: { personHash } },
        })),
        ...draft.taggedContent.map(contentHash => ({
          tag: { case: 'contentTag' as const, value: { contentHash } },
        })),
      ],
    });
    this.announceChange();
    return this.reports.handlePhotoModerationResults(moderationResult, galleryPhotoUuid);
  }

  async deletePhoto(galleryPhotoUuid: string): Promise<void> {
    const { success } = await this.client.delete({ galleryPhotoUuid });
    if (!success) throw new Error('The photo was not deleted');
    this.announceChange();
  }

  private announceChange(): void {
    this.streams.restartStreams(GALLERY_EVENT_STREAM).catch(this.failures.report);
  }
}

/** The number of photos in a gallery and the newest ones. They reload after every change. */
export function createGallerySummary(
  scope: () => GalleryScope | undefined,
): ResourceRef<SorlaGallerySummaryResponse | undefined> {
  const { client } = inject(GalleryService);
  const summary = resource({
    params: scope,
    loader: ({ params: { contentHash, groupHash } }) =>
      client.summary({ eventContentHash: contentHash, groupHash }),
  });
  refreshOn([GALLERY_EVENT_STREAM, GALLERY_FEED], summary);
  return summary;
}
