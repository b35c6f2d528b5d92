// @vitest-environment jsdom
import { expect, it, vi } from 'vitest';
import { Banner_Category } from '#generated/banner';
import { BannerLibrary } from '#generated/services/banner_library';
import { PollStyleLibrary } from '#generated/services/poll_style_library';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { createClientStreamControl } from '#wire/live-list/create-client-stream-control.ts';
import { testPlatform } from '../test-platform.ts';
import { bannerLibrary } from './banner-library.ts';
import { drawLibraryPicture } from './draw-library-picture.ts';
import { LIBRARY_PICTURES, SQUARE } from './library-pictures.ts';
import { pollStyleLibrary } from './poll-style-library.ts';
import { pollStyleOf } from './poll-styles.ts';

const [TEACHER, SUPER_ADMIN] = ['clara-whitlock', 'robin-vale'];

/**
 * Returns the school as well, so that a test can change stored data directly.
 */
function signIn(caller: string) {
  const { school, transport } = testPlatform([bannerLibrary, pollStyleLibrary], { caller });
  return {
    school,
    banners: grpcClient(BannerLibrary, transport),
    styles: grpcClient(PollStyleLibrary, transport),
  };
}

it('draws every seeded picture', () => {
  const files = LIBRARY_PICTURES.flatMap(({ name }) => [name, name + SQUARE]);
  // The motif comes from an icon file, so a `<path` shows that its content arrived in the drawing.
  // Comparing the failing names with an empty list makes a failure say which pictures are
  // affected.
  expect(files.filter(file => !drawLibraryPicture(file)?.includes('<path'))).toEqual([]);
  expect(drawLibraryPicture('../secret')).toBeUndefined();
});

it('pages through a category, as many as its count says, and still reads an archived banner', async () => {
  const { banners } = signIn(TEACHER);
  // Asks for archived banners although a teacher may not find them. Of the eight sports events one
  // is archived, so seven remain: four on the first page and three on the second.
  const request = { type: 'EVENT', categories: [Banner_Category.SPORTS], archived: true, limit: 4 };
  const pages = await Promise.all(
    [0, 4].map(offset => banners.fetchBanners({ ...request, offset })),
  );
  // The set drops duplicates, so pages that overlap would give fewer hashes than the count.
  const hashes = new Set(pages.flatMap(page => page.banners.map(({ bannerHash }) => bannerHash)));
  const { stats } = await banners.getStats({});

  expect(hashes.size).toBe(
    stats?.categoryCount.find(({ category }) => category === Banner_Category.SPORTS)?.categoryCount,
  );
  expect(hashes).not.toContain('event-tennis-ball');
  // Reading by hash still works, because existing content may use an archived banner.
  expect(await banners.get({ bannerHash: 'event-tennis-ball' })).toMatchObject({ archived: true });
});

it.each([
  [TEACHER, { query: 'MATCH', archived: true }, ['event-soccer-ball']],
  [SUPER_ADMIN, { query: 'match' }, ['event-soccer-ball']],
  [SUPER_ADMIN, { query: 'match', archived: true }, ['event-soccer-ball', 'event-tennis-ball']],
  [
    TEACHER,
    { query: 'game', categories: '1,3', excluded: 'event-basketball' },
    ['event-volleyball'],
  ],
  [TEACHER, { query: 'trophy', type: 'BADGE', categories: '', excluded: '' }, ['badge-trophy']],
])('finds for %s with %j', async (caller, filter, hashes) => {
  const { banners } = signIn(caller);
  const list = createClientStreamControl(banners.searchControl, banners.search);
  // The switch for archived banners only has an effect for the super administrator, and empty
  // values for `categories` and `excluded` do not narrow the search.
  list.updateFilter(filter);
  // The results arrive over a stream, so the comparison has to wait until the list reports that it
  // has reached the end.
  await vi.waitFor(() => expect(list.frontExhausted()).toBe(true));
  expect(list.entries().map(({ item }) => item.bannerHash)).toEqual(hashes);
  list.close();
});

it.each([
  [TEACHER, false],
  [SUPER_ADMIN, true],
])('offers %s no archived poll style, and reserved ones: %s', async (caller, hasReserved) => {
  const { school, styles } = signIn(caller);
  // Changes the stored style itself. It is the first one, so the list must now begin with ID 2.
  pollStyleOf(school, 1)!.archived = true;
  // The seed has 14 styles, so a count of 20 takes in the reserved ones with IDs 12 and 13.
  const { pollStyle } = await styles.list({ count: 20 });
  expect(pollStyle[0]?.pollStyleId).toBe(2);
  expect(pollStyle.some(({ archived }) => archived)).toBe(false);
  expect(pollStyle.some(({ adminOnly }) => adminOnly)).toBe(hasReserved);
});
