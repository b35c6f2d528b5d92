/*
 * Tests the upload manager against the local platform, with an interceptor that records the offset
 * of each chunk and can answer in the platform's place. Each test gets its own platform and
 * manager from the setup, uploads small or generated files, and compares the offsets with what was
 * stored. The last test covers the pending files, which need no requests.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { Interceptor } from '@connectrpc/connect';
import { expect, it } from 'vitest';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { AssetChunkConfirmation_ChunkResponseCode as ChunkResponseCode } from '#generated/asset';
import type { FileUploadOptions } from '#ui/source/file-uploader.ts';
import { GRPC_TRANSPORT } from '#wire/transport/grpc-transport.ts';
import { assets } from '#local-platform/file-upload/assets.ts';
import { assetCrud } from '#local-platform/file-upload/asset-crud.ts';
import { testPlatform } from '#local-platform/test-platform.ts';
import { FileUploadManager } from './file-upload-manager.ts';

/** The first chunks get these answers and don't reach the platform. */
function setUp(...answers: ChunkResponseCode[]) {
  const offsets: number[] = [];
  const watch: Interceptor = next => async request => {
    if (request.method.name !== 'UploadChunk') return next(request);
    offsets.push((request.message as unknown as { byteOffset: number }).byteOffset);
    // Each answer is used once. When none are left, the chunks reach the platform.
    const responseCode = answers.shift();
    // No other field is needed, because the manager decides RETRY and ERROR before it looks at the
    // asset's response code.
    return responseCode ? ({ stream: false, message: { responseCode } } as never) : next(request);
  };
  const { school, transport } = testPlatform([assetCrud], { interceptors: [watch] });
  const authPersonHash = signal('clara-whitlock');
  TestBed.configureTestingModule({
    providers: [
      { provide: GRPC_TRANSPORT, useValue: transport },
      { provide: AuthInfoService, useValue: { authPersonHash } },
    ],
  });
  const manager = TestBed.inject(FileUploadManager);
  const upload = (text: string, accept = 'image/*', options: FileUploadOptions = {}) =>
    manager.uploadFile(new File([text], 'a.png', { type: 'image/png' }), accept, options);
  return { authPersonHash, manager, offsets, stored: assets(school), upload };
}

// A chunk holds 512,000 bytes, so one byte more needs a second piece at offset 512,000. After
// RETRY the same piece is sent again, which gives offset 0 twice.
it.each([
  [512_000, [], [0]],
  [512_001, [], [0, 512_000]],
  [3, [ChunkResponseCode.RETRY], [0, 0]],
])('stores %i bytes whole, after the answers %j, in pieces at %j', async (size, answers, at) => {
  const { offsets, stored, upload } = setUp(...answers);
  // The differing last character reveals a lost or misplaced end. With 512,001 bytes it is the
  // whole second piece.
  const text = 'z'.padStart(size, 'a');
  const { bytes } = stored.get(await upload(text))!;
  // Comparing to a boolean keeps a mismatch from printing half a megabyte of text.
  expect(new TextDecoder().decode(bytes) === text).toBe(true);
  expect(offsets).toEqual(at);
});

it('fails when the file or a piece of it is refused', async () => {
  const { stored, upload } = setUp(ChunkResponseCode.ERROR);
  // The empty file and the wrong type are refused before any chunk is sent, so the ERROR answer is
  // left for the third upload.
  await expect(upload('')).rejects.toMatchObject({ reason: 'size' });
  await expect(upload('abc', '.pdf')).rejects.toMatchObject({ reason: 'type' });
  await expect(upload('abc')).rejects.toThrow('refused');
  expect(stored.size).toBe(0);
});

it('reports its progress, and sends nothing more once it is cancelled', async () => {
  const { offsets, stored, upload } = setUp();
  const cancel = new AbortController();
  const reported: number[] = [];
  const onProgress = (percent: number) => {
    // `push` returns the new length, so the second report cancels the upload.
    if (reported.push(percent) === 2) cancel.abort();
  };
  const text = 'a'.repeat(4 * 512_000);
  await expect(upload(text, '', { signal: cancel.signal, onProgress })).rejects.toThrow();
  // Four chunks would report 25, 50, 75 and 100. The abort is noticed before the third is sent, so
  // two offsets are recorded and nothing is stored.
  expect([reported, offsets.length, stored.size]).toEqual([[25, 50], 2, 0]);
});

it('keeps pending files until they are cleared or the person signs out', () => {
  const { authPersonHash, manager } = setUp();
  const files = [new File([], 'a.pdf')];
  manager.addPendingFiles('sorlaFiles', files);
  manager.addPendingFiles('groupFiles_chess', files);
  manager.clearPendingFiles('sorlaFiles');
  expect(manager.getPendingFiles('sorlaFiles')).toBeUndefined();
  expect(manager.getPendingFiles('groupFiles_chess')).toBe(files);
  authPersonHash.set('');
  // No tick is needed, as reading the computed map after the change creates a new, empty one.
  expect(manager.getPendingFiles('groupFiles_chess')).toBeUndefined();
});
