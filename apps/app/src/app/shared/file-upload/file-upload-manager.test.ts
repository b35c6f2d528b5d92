import { TestBed } from '@angular/core/testing';
import type { Interceptor } from '@connectrpc/connect';
import { expect, it } from 'vitest';
import { AssetChunkConfirmation_ChunkResponseCode as ChunkResponseCode } from '#generated/asset';
import { GRPC_TRANSPORT } from '#wire/client';
import { assets } from '../../../../../local-platform/src/file-upload/assets.ts';
import { assetCrud } from '../../../../../local-platform/src/file-upload/asset-crud.ts';
import { testPlatform } from '../../../../../local-platform/src/test-platform.ts';
import { FileUploadManager } from './file-upload-manager.ts';

/** The first pieces get these answers, without reaching the platform. */
function setUp(...answers: ChunkResponseCode[]) {
  const offsets: number[] = [];
  const watch: Interceptor = next => async request => {
    if (request.method.name !== 'UploadChunk') return next(request);
    offsets.push((request.message as unknown as { byteOffset: number }).byteOffset);
    const responseCode = answers.shift();
    return responseCode ? ({ stream: false, message: { responseCode } } as never) : next(request);
  };
  const { school, transport } = testPlatform([assetCrud], { interceptors: [watch] });
  TestBed.configureTestingModule({ providers: [{ provide: GRPC_TRANSPORT, useValue: transport }] });
  const upload = (text: string) =>
    TestBed.inject(FileUploadManager).uploadFile(new File([text], 'a.png', { type: 'image/png' }));
  return { offsets, stored: assets(school), upload };
}

it.each([
  [512_000, [], [0]],
  [512_001, [], [0, 512_000]],
  [3, [ChunkResponseCode.RETRY], [0, 0]],
])('stores %i bytes whole, after the answers %j, in pieces at %j', async (size, answers, at) => {
  const { offsets, stored, upload } = setUp(...answers);
  const text = 'z'.padStart(size, 'a');
  const { bytes } = stored.get(await upload(text))!;
  expect(new TextDecoder().decode(bytes) === text).toBe(true);
  expect(offsets).toEqual(at);
});

it('fails when the file or a piece of it is refused', async () => {
  const { stored, upload } = setUp(ChunkResponseCode.ERROR);
  await expect(upload('')).rejects.toThrow('refused');
  await expect(upload('abc')).rejects.toThrow('refused');
  expect(stored.size).toBe(0);
});
