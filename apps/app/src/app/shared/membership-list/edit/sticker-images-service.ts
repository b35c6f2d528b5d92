/*
 * Asks the banner library for its banners of type STICKER; no result is kept here, so each
 * `fetchAll` calls the library again.
 */
import { Service } from '@angular/core';
import type { Banner } from '#generated/banner';
import { BannerLibrary } from '#generated/services/banner_library';
import { grpcClient } from '#wire/client/grpc-client.ts';

/** The banner library's pictures for stickers. */
@Service()
export class StickerImagesService {
  private readonly library = grpcClient(BannerLibrary);

  async fetchAll(): Promise<Banner[]> {
    return (await this.library.getAllByType({ type: 'STICKER' })).banners;
  }
}
