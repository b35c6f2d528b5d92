/*
 * Serves the banners of a region, either as single answers or as a live list whose filters the
 * client controls. Both read the library of the region and share `visibleTo`, `matchesQuery` and
 * `isInAny`, so a change to one of these affects both.
 */
import { create } from '@bufbuild/protobuf';
import { Code, ConnectError } from '@connectrpc/connect';
import { BannerType } from '#domain/banner/banner-type.ts';
import { Permission } from '#domain/role/permission.ts';
import type { Banner, Banner_Category } from '#generated/banner';
import { StreamFilterTypeSchema } from '#generated/list_stream';
import { BannerLibrary } from '#generated/services/banner_library';
import { callerOf } from '../caller.ts';
import { liveList } from '../lists/live-list.ts';
import { platformService } from '../platform-service.ts';
import { hasPermission } from '../roles/permissions-of.ts';
import type { Person } from '../school.ts';
import { bannerOf, banners } from './banners.ts';

const access = {
  get: 'signed in',
  getAllByType: 'signed in',
  getStats: 'signed in',
  fetchBanners: 'signed in',
  search: 'signed in',
  searchControl: 'signed in',
} as const;

export const bannerLibrary = platformService(BannerLibrary, access, school => {
  const all = () => [...banners(school.region).library.values()];
  // Each word of the query must occur somewhere in the keywords or the reference, even inside a
  // longer word: "foot game" finds a banner with the keywords "Football" and "Home game". An empty
  // query splits into one empty word, which every text includes, so it matches all banners.
  const matchesQuery = ({ bannerHash, keyword }: Banner, query: string) => {
    const reference = banners(school.region).references.get(bannerHash) ?? '';
    const text = [...keyword, reference].join(' ').toLowerCase();
    return query
      .toLowerCase()
      .split(/\s+/)
      .every(word => text.includes(word));
  };
  // Unlike `visibleTo`, this leaves out archived banners for super administrators too.
  const offered = (type: string) => all().filter(one => !one.archived && one.type === type);
  const visibleTo = (caller: Person) =>
    hasPermission(school, caller, Permission.SUPERADMIN)
      ? all()
      : all().filter(one => !one.archived);

  const list = liveList<Banner>(school, {
    find: visibleTo,
    idOf: ({ bannerHash }) => bannerHash,
    rules: {
      query: (banner, query) => matchesQuery(banner, String(query)),
      // "2,5" becomes [2, 5]. An empty text splits into one empty part, which must be dropped, as
      // `Number` would turn it into category 0. The empty list that remains means no restriction.
      categories: (banner, wanted) =>
        isInAny(banner, String(wanted).split(',').filter(Boolean).map(Number)),
      excluded: ({ bannerHash }, hashes) => !String(hashes).split(',').includes(bannerHash),
      // Asking for archived banners reveals none to ordinary callers, because `visibleTo` has
      // already removed them.
      archived: ({ archived }, includesArchived) => includesArchived === true || !archived,
    },
  });

  return {
    get({ bannerHash }) {
      const banner = bannerOf(school, bannerHash);
      if (!banner) throw new ConnectError('No such banner', Code.NotFound);
      return banner;
    },

    getAllByType: ({ type }) => ({ banners: offered(type) }),

    // The counts are shown beside the selection of event banners.
    getStats() {
      const counts = new Map<Banner_Category, number>();
      for (const category of offered(BannerType.EVENT).flatMap(banner => banner.category)) {
        // A banner counts in each of its categories. With banners in [1, 2] and [2], category 1
        // has one and category 2 has two, so the sum can exceed the number of banners.
        counts.set(category, (counts.get(category) ?? 0) + 1);
      }
      const categoryCount = [...counts].map(([category, categoryCount]) => ({
        category,
        categoryCount,
      }));
      return { stats: { categoryCount } };
    },

    fetchBanners({ query, categories, archived, type, excludedHashes, limit, offset }, context) {
      const found = visibleTo(callerOf(context)).filter(
        banner =>
          (archived || !banner.archived) &&
          (!type || banner.type === type) &&
          !excludedHashes.includes(banner.bannerHash) &&
          isInAny(banner, categories) &&
          matchesQuery(banner, query),
      );
      // A limit of 0 means no limit. Offset 20 with limit 10 returns the banners at positions 20
      // to 29 of those found.
      return { banners: found.slice(offset, limit ? offset + limit : undefined) };
    },

    search: list.stream,

    searchControl(control, context) {
      // Selections send no `archived`, and then get no archived banners, not even for super
      // administrators.
      if (control.info.case === 'streamFilter') {
        const off = create(StreamFilterTypeSchema, { values: { case: 'boolValue', value: false } });
        // A value that the client has sent stays as it is. The message must be completed before
        // `list.control` receives it.
        control.info.value.keyValues['archived'] ??= off;
      }
      return list.control(control, context);
    },
  };
});

/**
 * Without wanted categories every banner passes; otherwise one shared category is enough.
 */
const isInAny = ({ category }: Banner, wanted: readonly number[]) =>
  !wanted.length || category.some(one => wanted.includes(one));
