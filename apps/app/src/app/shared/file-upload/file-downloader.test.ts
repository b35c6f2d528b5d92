/*
 * Tests the downloader against a fake asset host whose responses stay half sent until a test
 * finishes or breaks them. Each test first calls the shared setup, which leaves two downloads
 * running at 50 percent, and then interferes with them or starts another one. The results are read
 * from the downloader's states, the recorded file names and the calls to the link opener. The
 * setup replaces global functions, so the mocks are restored after each test.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { create } from '@bufbuild/protobuf';
import { afterEach, expect, it, vi } from 'vitest';
import { LinkOpenerService } from '#app/core/link-opener/link-opener-service.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { FileDetailsSchema } from '#generated/group_manager';
import { AppRuntimeService } from '#platform/device/app-runtime-service.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { FileDownloader } from './file-downloader.ts';
import { FileListStatus } from './file-list-status.ts';

/** Two files with the same name, the second without a stored extension. */
const entries = FileListStatus.fromFilesResponse({
  file: [
    create(FileDetailsSchema, { name: 'report', fileExtension: 'pdf', filePath: 'a.pdf' }),
    create(FileDetailsSchema, { name: 'report', filePath: 'b.pdf' }),
  ],
});

/** Starts both downloads. The asset host has sent half of each file and waits for the test. */
async function downloadBoth() {
  globalThis.SORLA_ASSET_URL_PREFIX = 'https://assets.test/';
  // The controllers of the open responses by file path, such as "a.pdf", with which a test ends or
  // breaks a single file.
  const bodies = new Map<string, ReadableStreamDefaultController<Uint8Array>>();
  vi.spyOn(globalThis, 'fetch').mockImplementation(url => {
    const body = new ReadableStream<Uint8Array>({
      start(controller) {
        bodies.set((url as string).replace('https://assets.test/', ''), controller);
        // With 2 of the 4 announced bytes received, the downloader computes floor(100 * 2 / 4) =
        // 50 percent.
        controller.enqueue(new Uint8Array(2));
      },
    });
    return Promise.resolve(new Response(body, { headers: { 'content-length': '4' } }));
  });
  const saved: string[] = [];
  Object.assign(URL, { createObjectURL: () => 'blob:file', revokeObjectURL: vi.fn() });
  // Records the name under which a file would be saved, in place of a real click.
  vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(function (
    this: HTMLAnchorElement,
  ) {
    saved.push(this.download);
  });
  const links = { open: vi.fn(), openFile: vi.fn() };
  const authPersonHash = signal('ada');
  TestBed.configureTestingModule({
    providers: [
      { provide: AuthInfoService, useValue: { authPersonHash } },
      { provide: FailureService, useValue: { report: vi.fn() } },
      { provide: LinkOpenerService, useValue: links },
    ],
  });
  const downloader = TestBed.inject(FileDownloader);
  // Runs the downloader's effect once, which registers the cleanup that a later change of the
  // person triggers.
  TestBed.tick();
  const statuses = () => entries.map(({ status }) => downloader.statusOf(status.fileKey));
  // Not awaited here, because the downloads can't end before `finish` closes the bodies.
  const ended = Promise.all(entries.map(({ file }) => downloader.downloadFromFileDetails(file)));
  await expect.poll(statuses).toMatchObject([{ progress: 50 }, { progress: 50 }]);
  const finish = async () => {
    // The desired size is null once a stream has failed, and closing such a stream would throw.
    for (const body of bodies.values()) if (body.desiredSize !== null) body.close();
    await ended;
  };
  return { authPersonHash, bodies, downloader, finish, links, saved, statuses };
}

afterEach(() => {
  vi.restoreAllMocks();
  globalThis.SORLA_ASSET_URL_PREFIX = undefined;
});

it('keeps two files of one name apart, and saves only the one that arrives whole', async () => {
  const { bodies, downloader, finish, links, saved, statuses } = await downloadBoth();
  // The same file is still downloading, so this call returns without a third fetch.
  await downloader.downloadFromFileDetails(entries[0]!.file);
  expect(fetch).toHaveBeenCalledTimes(2);

  bodies.get('a.pdf')!.error(new Error('offline'));
  await finish();
  expect(statuses()).toMatchObject([{ error: true }, { complete: true }]);
  // The keys "a.pdf/report.pdf" and "b.pdf/report.pdf" differ, but both end with the same name.
  // The second file gets its extension from its path.
  expect(saved).toEqual(['report.pdf']);
  // The failed file is not complete, so opening it does nothing.
  for (const { status } of entries) downloader.openDownload(status.fileKey);
  expect(links.openFile.mock.calls).toEqual([['https://assets.test/b.pdf']]);
});

it('marks every stopped download as cancelled', async () => {
  const { downloader, finish, saved, statuses } = await downloadBoth();
  downloader.abortDownloads();
  // The mocked fetch ignores the abort signal, so both bodies still arrive whole. The check after
  // the last read is what keeps them from being saved.
  await finish();
  expect(statuses()).toEqual(entries.map(({ status }) => ({ ...status, canceled: true })));
  expect(saved).toEqual([]);
});

it('stops and forgets the downloads of a person who signs out', async () => {
  const { authPersonHash, finish, saved, statuses } = await downloadBoth();
  authPersonHash.set('');
  // Runs the effect again. Its cleanup aborts the downloads first and then empties the map.
  TestBed.tick();
  await finish();
  expect([statuses(), saved]).toEqual([[undefined, undefined], []]);
});

it('leaves a file to the browser of the phone', async () => {
  const { downloader, links } = await downloadBoth();
  // Set only after the setup, whose two files would otherwise go to the phone's browser and never
  // reach 50 percent.
  vi.spyOn(TestBed.inject(AppRuntimeService), 'isNativeApp').mockReturnValue(true);
  // Needs a path of its own, since the key of "a.pdf" belongs to a running download and the call
  // would return early.
  await downloader.downloadFromFileDetails({ ...entries[0]!.file, filePath: 'c.pdf' });
  expect(links.openFile).toHaveBeenCalledWith('https://assets.test/c.pdf');
  expect(fetch).toHaveBeenCalledTimes(2);
});

it('opens a web link without fetching it', async () => {
  const { downloader, links } = await downloadBoth();
  await downloader.downloadFromFileDetails({ ...entries[0]!.file, url: 'library.test' });
  expect(links.open).toHaveBeenCalledWith('library.test');
  // Both calls come from the setup.
  expect(fetch).toHaveBeenCalledTimes(2);
});
