/*
 * Answers the calls of the banner library in memory, so the selects can be shown without a
 * backend.
 */
import type { Provider } from '@angular/core';
import { createRouterTransport } from '@connectrpc/connect';
import { Banner_Category } from '#generated/banner';
import { BannerLibrary } from '#generated/services/banner_library';
import { BannerCategoryStatsService } from '#app/shared/banner-library/banner-category-stats-service.ts';
import { GRPC_TRANSPORT } from '#wire/transport/grpc-transport.ts';

const { ART, FOOD, SPORTS } = Banner_Category;
/**
 * Resolved against the base of the document, so the path stays right when the application isn't
 * served from the root.
 */
const image = { size: { raw: { path: new URL('landing.svg', document.baseURI).href } } };

const library = createRouterTransport(({ service }) =>
  service(BannerLibrary, {
    // The name serves as both hash and keyword, and all four banners share one image.
    fetchBanners: () => ({
      banners: ['morning', 'noon', 'evening', 'night'].map(name => ({
        bannerHash: name,
        keyword: [name],
        image,
      })),
    }),
    // The counts are fixed at 4 for each category and don't follow from the list of banners.
    getStats: () => ({
      stats: {
        categoryCount: [ART, FOOD, SPORTS].map(category => ({ category, categoryCount: 4 })),
      },
    }),
  }),
);

/** A small banner library that works without a signed-in user. */
export const KIT_BANNERS: Provider[] = [
  { provide: GRPC_TRANSPORT, useValue: library },
  BannerCategoryStatsService,
];
