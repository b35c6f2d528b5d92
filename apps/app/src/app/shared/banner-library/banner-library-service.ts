/*
 * Connects a paged list to the banner service. The data source asks `fetch` for a range, and
 * `fetch` sends one request with the filter it is handed and gives each banner an ID for the list.
 */
import type { Banner, Banner_Category } from '#generated/banner';
import { BannerLibrary } from '#generated/services/banner_library';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { createPagedDataSource } from '#ui/list/create-paged-data-source.ts';

interface BannerFilter {
  readonly query?: string;
  readonly categories?: readonly Banner_Category[];
  readonly archived?: boolean;
  readonly type?: string;
  readonly excludedHashes?: readonly string[];
}

/** Loads the library's banners that match a filter, page by page. */
export function createBannerLibraryDataSource(filter: BannerFilter = {}) {
  const client = grpcClient(BannerLibrary);
  return createPagedDataSource<Banner, BannerFilter>({
    streamName: 'BannerLibrary',
    filter,
    fetch: async ({ offset, limit, filter: { categories = [], excludedHashes = [], ...rest } }) => {
      const { banners } = await client.fetchBanners({
        ...rest,
        categories: [...categories],
        excludedHashes: [...excludedHashes],
        offset,
        limit,
      });
      // A banner without a hash is numbered by its place in the whole list, so pages do not clash:
      // index 2 at offset 10 gives `banner-12`.
      return banners.map((item, index) => ({
        item,
        itemId: item.bannerHash || `banner-${offset + index}`,
      }));
    },
  });
}
