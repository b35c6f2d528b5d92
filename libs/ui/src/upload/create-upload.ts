import { DestroyRef, Injector, type Signal, inject, signal } from '@angular/core';
import { FailureService } from '../failure/failure-service.ts';
import { FileUploader } from '../source/file-uploader.ts';
import { FileUploadStatus } from './file-upload-status.ts';

export interface Upload {
  readonly status: Signal<FileUploadStatus>;
  /** In percent. */
  readonly progress: Signal<number>;
  /** A local URL of the file if it is a picture, valid until the next `start` or `clear`. */
  readonly previewUrl: Signal<string>;
  readonly assetId: Signal<string>;
  readonly error: Signal<unknown>;
  /** Replaces the running upload. Returns the asset ID, or undefined if it failed or was cancelled. */
  start(file: File, accept?: string): Promise<string | undefined>;
  /** Cancels the running upload and forgets its file. */
  clear(): void;
}

interface CreateUploadOptions {
  /** Required outside an injection context. */
  readonly injector?: Injector;
  readonly onStatus?: (status: FileUploadStatus) => void;
}

/** Uploads one file at a time, and cancels it when the component or service that owns it is destroyed. */
export function createUpload({
  injector = inject(Injector),
  onStatus,
}: CreateUploadOptions = {}): Upload {
  const uploader = injector.get(FileUploader);
  const failures = injector.get(FailureService);
  const status = signal<FileUploadStatus>(FileUploadStatus.PENDING);
  const progress = signal(0);
  const previewUrl = signal('');
  const assetId = signal('');
  const error = signal<unknown>(undefined);
  let running: AbortController | undefined;

  function setStatus(next: FileUploadStatus): void {
    status.set(next);
    onStatus?.(next);
  }

  function release(): void {
    running?.abort();
    if (previewUrl()) URL.revokeObjectURL(previewUrl());
    previewUrl.set('');
    progress.set(0);
    assetId.set('');
    error.set(undefined);
  }

  async function start(file: File, accept?: string): Promise<string | undefined> {
    release();
    running = new AbortController();
    const { signal: abort } = running;
    if (file.type.startsWith('image/')) previewUrl.set(URL.createObjectURL(file));
    setStatus(FileUploadStatus.UPLOADING);
    const onProgress = (percent: number) => {
      if (abort.aborted) return;
      progress.set(percent);
      if (percent === 100) setStatus(FileUploadStatus.PROCESSING);
    };
    try {
      const id = await uploader.uploadFile(file, accept, { signal: abort, onProgress });
      if (abort.aborted) return undefined;
      assetId.set(id);
      setStatus(FileUploadStatus.DONE);
      return id;
    } catch (failure) {
      if (abort.aborted) return undefined;
      failures.report(failure);
      error.set(failure);
      setStatus(FileUploadStatus.ERROR_UNKNOWN);
      return undefined;
    }
  }

  function clear(): void {
    release();
    if (status() !== FileUploadStatus.PENDING) setStatus(FileUploadStatus.PENDING);
  }

  injector.get(DestroyRef).onDestroy(release);
  return { status, progress, previewUrl, assetId, error, start, clear };
}
