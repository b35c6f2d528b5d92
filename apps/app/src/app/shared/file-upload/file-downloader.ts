import { DOCUMENT, Service, effect, inject, signal, untracked } from '@angular/core';
import { LinkOpenerService } from '#app/core/link-opener/link-opener-service.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { AppRuntimeService } from '#platform/device/app-runtime-service.ts';
import { saveBytesAsFile } from '#platform/file/save-bytes-as-file.ts';
import { toAssetUrl } from '#ui/asset/asset-url.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { type FileDownloadStatus, FileListStatus, type NamedFile } from './file-list-status.ts';

export interface LinkedFile extends NamedFile {
  /** Set for a web link, which is not a file. */
  readonly url: string;
  /** Defaults to the type that the host sends. */
  readonly mimeType?: string;
}

interface Download {
  readonly status: FileDownloadStatus;
  readonly url: string;
  readonly abort: AbortController;
}

/**
 * Downloads files and keeps their states by key, so that every list and card shows the same
 * download. It shows no messages.
 */
@Service()
export class FileDownloader {
  private readonly authInfo = inject(AuthInfoService);
  private readonly document = inject(DOCUMENT);
  private readonly failures = inject(FailureService);
  private readonly linkOpener = inject(LinkOpenerService);
  private readonly runtime = inject(AppRuntimeService);

  private readonly downloads = signal<ReadonlyMap<string, Download>>(new Map());

  constructor() {
    effect(onCleanup => {
      this.authInfo.authPersonHash();
      onCleanup(() => {
        this.abortDownloads();
        this.downloads.set(new Map());
      });
    });
  }

  /** The state of a download. It reads signals, and the object changes only with its own file. */
  statusOf(fileKey: string): FileDownloadStatus | undefined {
    return this.downloads().get(fileKey)?.status;
  }

  /** Downloads the file. A record with a `url` is a web link, which is opened instead. */
  async downloadFromFileDetails(file: LinkedFile): Promise<void> {
    if (file.url) this.linkOpener.open(file.url);
    else {
      const key = FileListStatus.getStatusKey(file);
      await this.downloadFromUrl(file.filePath, key, file.mimeType);
    }
  }

  /** Saves the file under the last part of its key. A failure appears only in the file's state. */
  async downloadFromUrl(path: string, fileKey: string, mediaType = ''): Promise<void> {
    const earlier = untracked(() => this.statusOf(fileKey));
    if (earlier && FileListStatus.isDownloading(earlier)) return;

    const url = new URL(toAssetUrl(path), this.document.baseURI).href;
    // A web view can't save downloads, so the phone's browser gets the file.
    if (path && this.runtime.isNativeApp()) {
      this.linkOpener.openFile(url);
      return;
    }
    const abort = new AbortController();
    const report = (status: Omit<FileDownloadStatus, 'fileKey'>) => {
      if (!abort.signal.aborted) this.put({ url, abort, status: { fileKey, ...status } });
    };
    report({ progress: 0 });
    try {
      if (!path) throw new Error('The file has no path');
      const blob = await fetchBlob(url, abort.signal, progress => report({ progress }));
      abort.signal.throwIfAborted();
      saveBytesAsFile(blob.slice(0, blob.size, mediaType || blob.type), fileKey.split('/').at(-1)!);
      report({ progress: 100, complete: true });
    } catch (error) {
      if (!abort.signal.aborted) this.failures.report(error);
      report({ error: true });
    }
  }

  /**
   * Opens the file at its host. As a blob, an uploaded page would run with the application's
   * rights.
   */
  openDownload(fileKey: string): void {
    const download = this.downloads().get(fileKey);
    if (download?.status.complete) this.linkOpener.openFile(download.url);
  }

  /** Stops every running download and marks each as cancelled. */
  abortDownloads(): void {
    for (const download of this.downloads().values()) {
      if (!FileListStatus.isDownloading(download.status)) continue;
      download.abort.abort();
      this.put({ ...download, status: { fileKey: download.status.fileKey, canceled: true } });
    }
  }

  private put(download: Download): void {
    this.downloads.update(all => new Map(all).set(download.status.fileKey, download));
  }
}

async function fetchBlob(
  url: string,
  signal: AbortSignal,
  onProgress: (percent: number) => void,
): Promise<Blob> {
  const { ok, status, headers, body } = await fetch(url, { signal });
  if (!ok || !body) throw new Error(`The download failed with status ${status}`);
  const size = Number(headers.get('content-length'));
  const reader = body.getReader();
  const chunks: Uint8Array<ArrayBuffer>[] = [];
  let received = 0;
  for (let read = await reader.read(); !read.done; read = await reader.read()) {
    chunks.push(read.value);
    received += read.value.length;
    // `size` may be the size of the compressed file, so more bytes than that can arrive.
    if (size) onProgress(Math.min(99, Math.floor((100 * received) / size)));
  }
  return new Blob(chunks, { type: headers.get('content-type') ?? '' });
}
