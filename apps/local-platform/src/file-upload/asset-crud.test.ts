/*
 * Checks the upload calls through a client and the measuring of pictures directly. Each test
 * builds its own platform, so changed roles and stored assets don't leak into other tests. The
 * upload tests go through newAsset, and the picture tests put bytes straight into the asset map.
 */
import { Code, createClient } from '@connectrpc/connect';
import { expect, it } from 'vitest';
import { AssetResponseCode } from '#generated/asset';
import { AssetCrud } from '#generated/services/asset_crud';
import { testPlatform } from '../test-platform.ts';
import { assetCrud } from './asset-crud.ts';
import { assets } from './assets.ts';
import { imageInfoOf } from './image-info-of.ts';

/**
 * The size matches the three bytes sent below, so a single chunk completes the upload.
 */
const photo = { size: 3n, filename: 'Trip.JPG', fileType: 'image/jpeg', inputAccept: 'image/*' };

function setUp() {
  const { school, transport } = testPlatform([assetCrud]);
  return { school, client: createClient(AssetCrud, transport) };
}

/** The header of a JPEG with a stored width of 40 and height of 30, and an EXIF orientation. */
const jpeg = (orientation: number) =>
  Buffer.from(
    'ffd8ffe100224578696600004d4d002a000000080001' +
      `0112000300000001000${orientation}000000000000` +
      'ffc0001108001e002803012200021101031101',
    'hex',
  );

// A UUID has 36 characters. The text after the last dot of the second name contains a slash, so
// the path must end right after the UUID, without an extension.
it.each([
  ['Trip.JPG', /\/[\w-]{36}\.jpg$/],
  ['x./../../secret', /\/[\w-]{36}$/],
])('keeps nothing but the extension of %s in the path', async (filename, path) => {
  const { client } = setUp();
  const { uploadId } = await client.newAsset({ ...photo, filename });
  const { assetPath } = await client.uploadChunk({ uploadId, sourcePart: new Uint8Array(3) });
  expect(assetPath).toMatch(path);
});

it('refuses a file that its input does not accept', async () => {
  const { responseCode } = await setUp().client.newAsset({ ...photo, fileType: 'text/html' });
  expect(responseCode).toBe(AssetResponseCode.ASSET_INVALID_TYPE);
});

it.each(['KIOSK', 'READ_ONLY'] as const)('refuses uploads of the role %s', async role => {
  const { school, client } = setUp();
  Object.assign(school.people.get('clara-whitlock')!, { role });
  await expect(client.newAsset(photo)).rejects.toMatchObject({ code: Code.PermissionDenied });
});

// The header stores 40 by 30. Orientation 6 means a photo turned on its side, so width and height
// swap to 30 by 40.
it.each([
  [1, { width: 40, height: 30 }],
  [6, { width: 30, height: 40 }],
])('measures a photo of orientation %i as it is shown', (orientation, size) => {
  const { school } = setUp();
  assets(school).set('a.jpg', { type: 'image/jpeg', bytes: jpeg(orientation) });
  expect(imageInfoOf(school, 'a.jpg').size['cardbanner']).toMatchObject({ path: 'a.jpg', ...size });
});

it('describes neither an unknown asset nor a file that only claims to be a picture', () => {
  const { school } = setUp();
  // The declared type says JPEG, but the bytes decide.
  assets(school).set('a.jpg', { type: 'image/jpeg', bytes: Buffer.from('Not a picture at all') });
  expect(() => imageInfoOf(school, 'a.jpg')).toThrow('not a picture');
  expect(() => imageInfoOf(school, 'https://elsewhere.test/a.jpg')).toThrow('not uploaded');
});
