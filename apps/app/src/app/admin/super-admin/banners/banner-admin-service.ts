/*
 * Provides the choices of the banner editor and the calls that change the banner library. Adding,
 * updating, archiving and deleting all pass their call to refreshAfter, which waits for the
 * answer, marks the category statistics as old and restarts the library's stream name. Reading a
 * banner skips this.
 */
import { Service, inject } from '@angular/core';
import {
  type Banner,
  Banner_Category,
  Banner_HeadlineOptions_Align as Align,
  Banner_HeadlineOptions_Anchor as Anchor,
} from '#generated/banner';
import { BannerLibrary } from '#generated/services/banner_library';
import { StreamManager } from '#ui/stream-manager/stream-manager.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import {
  BANNER_CATEGORIES,
  BannerCategoryStatsService,
} from '#app/shared/banner-library/banner-category-stats-service.ts';
import type { BannerFormValue } from './banner-form.ts';

/**
 * Extends the shared categories in a new array, so other users of the shared list don't get the
 * group category.
 */
export const EDITOR_CATEGORIES = [
  ...BANNER_CATEGORIES,
  { label: 'Group Banner', value: Banner_Category.GROUP },
];

/** The positions of a headline, row by row. */
export const ANCHORS = [
  { value: Anchor.TOP_LEFT, label: 'Top left' },
  { value: Anchor.TOP_CENTER, label: 'Top center' },
  { value: Anchor.TOP_RIGHT, label: 'Top right' },
  { value: Anchor.MID_LEFT, label: 'Middle left' },
  { value: Anchor.MID_CENTER, label: 'Middle center' },
  { value: Anchor.MID_RIGHT, label: 'Middle right' },
  { value: Anchor.BTM_LEFT, label: 'Bottom left' },
  { value: Anchor.BTM_CENTER, label: 'Bottom center' },
  { value: Anchor.BTM_RIGHT, label: 'Bottom right' },
];

/**
 * The order matters here and in ANCHORS, because a new headline starts with the first entry of
 * each: left and top left.
 */
export const ALIGNMENTS = [
  { value: Align.LEFT, label: 'Left', icon: 'left-justified' },
  { value: Align.CENTER, label: 'Center', icon: 'center-justified' },
  { value: Align.RIGHT, label: 'Right', icon: 'right-justified' },
];

/** Changes the banner library, and reloads the lists and pickers that show it. */
@Service()
export class BannerAdminService {
  private readonly streams = inject(StreamManager);
  private readonly stats = inject(BannerCategoryStatsService);
  readonly library = grpcClient(BannerLibrary);

  get(bannerHash: string): Promise<Banner> {
    return this.library.get({ bannerHash });
  }

  add(value: BannerFormValue): Promise<Banner> {
    // Only adding sends the reference. The shared fields leave out both values, because an update
    // passes the asset in another shape.
    const { asset, reference } = value;
    return this.refreshAfter(this.library.add({ ...fromBannerForm(value), asset, reference }));
  }

  update(bannerHash: string, value: BannerFormValue): Promise<Banner> {
    // Sent with each update, even if the picture is the same, as the form starts with the path of
    // the current image.
    const newAsset = { value: value.asset };
    return this.refreshAfter(
      this.library.update({ ...fromBannerForm(value), bannerHash, newAsset }),
    );
  }

  setArchived(bannerHash: string, archived: boolean): Promise<Banner> {
    return this.refreshAfter(this.library.setArchived({ bannerHash, archived }));
  }

  delete(bannerHash: string): Promise<Banner> {
    return this.refreshAfter(this.library.delete({ bannerHash }));
  }

  /**
   * Receives a call that is already running. If it rejects, nothing is refreshed and the caller
   * gets the error. The restart isn't awaited, so the caller gets the banner without waiting for
   * the lists.
   */
  private async refreshAfter(change: Promise<Banner>): Promise<Banner> {
    const banner = await change;
    this.stats.markOld();
    void this.streams.restartStreams('BannerLibrary');
    return banner;
  }
}

/** Returns the fields that are sent both for a new and for an existing banner. */
function fromBannerForm({ allowsHeadline, headline, category, keyword, type }: BannerFormValue) {
  // Spreading false adds nothing, so a banner without a headline is sent without headlineOptions,
  // although the form still holds some. When such a banner is read again, toBannerForm takes the
  // missing options as allowsHeadline being false.
  return { category, keyword, type, ...(allowsHeadline && { headlineOptions: headline }) };
}
