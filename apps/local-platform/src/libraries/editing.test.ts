/*
 * Tests writing to the banner and poll background libraries through real clients, with the reading
 * services next to the editing ones, so that each change is checked by what a later call returns.
 * Every test signs in on its own test platform and uploads two small pictures first. The cases
 * cover headlines, references, deletion and undo, refused pictures and missing permissions.
 */
import { Code } from '@connectrpc/connect';
import { expect, it } from 'vitest';
import { Banner_Category, Banner_HeadlineOptions_Anchor as Anchor } from '#generated/banner';
import { BannerLibrary } from '#generated/services/banner_library';
import { PollStyleLibrary } from '#generated/services/poll_style_library';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { assets } from '../file-upload/assets.ts';
import { testPlatform } from '../test-platform.ts';
import { bannerLibrary } from './banner-library.ts';
import { bannerEditing } from './edit-banners.ts';
import { pollStyleEditing } from './edit-poll-styles.ts';
import { pollStyleLibrary } from './poll-style-library.ts';

const PICTURE = Buffer.from('<svg xmlns="http://www.w3.org/2000/svg" width="40" height="30"/>');
const art = [Banner_Category.ART];

function signIn(caller: string) {
  const services = [bannerLibrary, bannerEditing, pollStyleLibrary, pollStyleEditing];
  const { school, transport } = testPlatform(services, { caller });
  // The pictures must be stored before a test adds them, because the editing services refuse an
  // asset that they do not know.
  for (const path of ['a.svg', 'b.svg']) {
    assets(school).set(path, { type: 'image/svg+xml', bytes: PICTURE });
  }
  return {
    banners: grpcClient(BannerLibrary, transport),
    styles: grpcClient(PollStyleLibrary, transport),
  };
}

it('keeps a headline until an update comes without one', async () => {
  const { banners } = signIn('robin-vale');
  const headlineOptions = { anchor: Anchor.BTM_RIGHT, offsetX: 0.08, maxFontSize: 9 };
  // The type is unknown on purpose: the banner has to turn up among the events.
  const request = { asset: 'a.svg', category: art, type: 'unheard of', headlineOptions };
  const { bannerHash } = await banners.add(request);
  // With a limit of 1, the new banner is only found if it comes first in the library.
  const { banners: offered } = await banners.fetchBanners({ type: 'EVENT', limit: 1 });
  expect(offered).toMatchObject([
    {
      bannerHash,
      headlineOptions: { ...headlineOptions, offsetX: Math.fround(0.08), minFontSize: 3 },
    },
  ]);

  // This update leaves out the headline, names a known type and brings another picture, so all
  // three have to change.
  const newAsset = { value: 'b.svg' };
  const updated = await banners.update({ bannerHash, newAsset, category: art, type: 'BADGE' });
  expect(updated.headlineOptions).toBeUndefined();
  expect(updated).toMatchObject({ type: 'BADGE', image: { size: { raw: { path: 'b.svg' } } } });
});

it('finds a banner by its reference, and takes back that it was deleted', async () => {
  const { banners } = signIn('robin-vale');
  const { bannerHash } = await banners.add({ asset: 'a.svg', category: art, reference: 'Fair-26' });
  // The query is in lower case and the reference is not, so the search must ignore case.
  const find = async () => (await banners.fetchBanners({ query: 'fair-26' })).banners;
  expect(await find()).toMatchObject([{ bannerHash }]);
  await banners.delete({ bannerHash });
  // The reference is still stored at this point, but it must not lead to a deleted banner.
  expect(await find()).toEqual([]);
  await banners.delete({ bannerHash, undo: true });
  expect(await find()).toMatchObject([{ bannerHash }]);
});

it('still reads what was deleted, and changes it no more', async () => {
  const { banners, styles } = signIn('robin-vale');
  const hash = { bannerHash: 'event-basketball' };
  await banners.delete(hash);
  expect(await banners.get(hash)).toMatchObject(hash);
  // Reading falls back to the deleted banners, and editing does not.
  await expect(banners.setArchived(hash)).rejects.toMatchObject({ code: Code.NotFound });
  // Other pictures share this motif, so the result need not be empty. Only the deleted hash must
  // be absent.
  const { banners: found } = await banners.fetchBanners({ query: 'basketball' });
  expect(found.map(one => one.bannerHash)).not.toContain('event-basketball');

  const { pollStyleId } = await styles.add({ pollStyleAsset: 'a.svg' });
  await styles.delete({ pollStyleId });
  // The ID of the deleted style is not given out again, or old polls would show the new picture.
  expect((await styles.add({ pollStyleAsset: 'a.svg' })).pollStyleId).toBe(pollStyleId + 1);
});

it('keeps the picture of a poll background, and sets both of its switches', async () => {
  const { styles } = signIn('robin-vale');
  const { pollStyleAsset } = await styles.get({ pollStyleId: 2 });
  // Switches the style to archived first, so that the update below has something to reset.
  await styles.setArchived({ pollStyleId: 2, archived: true });
  // The request has neither a picture nor `archived`. The picture is kept, but the missing switch
  // is read as false and takes back the archiving.
  expect(await styles.update({ pollStyleId: 2, adminOnly: true })).toMatchObject({
    pollStyleAsset,
    archived: false,
    adminOnly: true,
  });
});

it('takes no picture that was not uploaded', async () => {
  const { banners, styles } = signIn('robin-vale');
  // This address is not among the assets that `signIn` stores.
  const asset = 'https://elsewhere.test/a.svg';
  const refused = { code: Code.InvalidArgument };
  await expect(banners.add({ asset, category: art })).rejects.toMatchObject(refused);
  await expect(styles.add({ pollStyleAsset: asset })).rejects.toMatchObject(refused);
});

it('lets nobody but super administrators write', async () => {
  const { banners, styles } = signIn('helen-marchetti');
  // These are all eight writing methods. The banner and the style exist, so a refusal cannot come
  // from a missing entry.
  const calls = [
    banners.add({ asset: 'a.svg' }),
    banners.update({ bannerHash: 'event-basketball' }),
    banners.setArchived({ bannerHash: 'event-basketball', archived: true }),
    banners.delete({ bannerHash: 'event-basketball' }),
    styles.add({ pollStyleAsset: 'a.svg' }),
    styles.update({ pollStyleId: 1 }),
    styles.setArchived({ pollStyleId: 1, archived: true }),
    styles.delete({ pollStyleId: 1 }),
  ];
  // The cast does not hide a call that succeeds: its status would be `fulfilled`, and the
  // comparison would fail.
  for (const { status, reason } of (await Promise.allSettled(calls)) as PromiseRejectedResult[]) {
    expect([status, reason]).toMatchObject(['rejected', { code: Code.PermissionDenied }]);
  }
});
