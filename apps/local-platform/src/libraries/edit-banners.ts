/*
 * Lets super administrators add, change, archive and delete the banners of a school's region.
 * Every method works on the store that the reading side also uses, so a change needs no separate
 * saving step. Deleting moves a banner from the library to the deleted ones, where only an undo
 * reaches it from here.
 */
import { randomUUID } from 'node:crypto';
import { create } from '@bufbuild/protobuf';
import { Code, ConnectError } from '@connectrpc/connect';
import { BannerType } from '#domain/banner/banner-type.ts';
import { withHeadlineSizes } from '#domain/banner/with-headline-sizes.ts';
import { Permission } from '#domain/role/permission.ts';
import { type Banner, BannerSchema, type Banner_HeadlineOptions } from '#generated/banner';
import { BannerLibrary } from '#generated/services/banner_library';
import { imageInfoOf } from '../file-upload/image-info-of.ts';
import { platformService } from '../platform-service.ts';
import { banners } from './banners.ts';

const editors = [Permission.SUPERADMIN] as const;
const access = { add: editors, update: editors, setArchived: editors, delete: editors };

/**
 * An unknown type becomes an event instead of an error.
 */
const toType = (type: string): BannerType =>
  Object.values(BannerType).find(one => one === type) ?? BannerType.EVENT;

/** A banner without options has no headline. */
const toHeadline = (options: Banner_HeadlineOptions | undefined) =>
  options && withHeadlineSizes(options);

export const bannerEditing = platformService(BannerLibrary, access, school => {
  // Keep the store whole rather than taking `library` out of it: `add` and an undo assign a new
  // Map, and a reference taken earlier would still point to the old one.
  const store = banners(school.region);

  // Looks only in the library, so a deleted banner counts as not found for every change except an
  // undo.
  function requireBanner(hash: string): Banner {
    const banner = store.library.get(hash);
    if (!banner) throw new ConnectError('No such banner', Code.NotFound);
    return banner;
  }

  return {
    /** A new banner comes first in the library. */
    add({ asset, headlineOptions, category, keyword, type, reference }) {
      const banner = create(BannerSchema, {
        bannerHash: randomUUID(),
        image: imageInfoOf(school, asset),
        headlineOptions: toHeadline(headlineOptions),
        category,
        keyword,
        type: toType(type),
      });
      // A Map keeps the order of insertion, and `set` would put the banner last. Building a new
      // Map is what brings it to the front.
      store.library = new Map([[banner.bannerHash, banner], ...store.library]);
      if (reference) store.references.set(banner.bannerHash, reference);
      return banner;
    },

    update({ bannerHash, newAsset, headlineOptions, category, keyword, type }) {
      const banner = requireBanner(bannerHash);
      const asset = newAsset?.value;
      // A missing asset, or the path that the banner already has, keeps the current image.
      const isReplaced = !!asset && asset !== banner.image?.size['raw']?.path;
      // Changes the stored banner itself. The headline is set even if the request has none, which
      // removes it, while the hash and the archived switch stay as they are.
      return Object.assign(banner, {
        ...(isReplaced && { image: imageInfoOf(school, asset) }),
        headlineOptions: toHeadline(headlineOptions),
        category,
        keyword,
        type: toType(type),
      });
    },

    setArchived: ({ bannerHash, archived }) =>
      Object.assign(requireBanner(bannerHash), { archived }),

    /** With `undo`, a deleted banner becomes the first one of the library again. */
    delete({ bannerHash, undo }) {
      const deleted = store.deleted.get(bannerHash);
      if (undo && deleted) {
        store.deleted.delete(bannerHash);
        store.library = new Map([[bannerHash, deleted], ...store.library]);
        return deleted;
      }
      const banner = requireBanner(bannerHash);
      // An undo for a banner that is still in the library changes nothing.
      if (undo) return banner;
      store.library.delete(bannerHash);
      // The reference stays in the store, so it fits again after an undo.
      store.deleted.set(bannerHash, banner);
      return banner;
    },
  };
});
