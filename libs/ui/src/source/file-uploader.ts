export interface FileUploadOptions {
  /** Cancels the upload, which then rejects. */
  readonly signal?: AbortSignal;
  /** Reports how much of the file the backend has received, in percent. */
  readonly onProgress?: (percent: number) => void;
}

/** The backend refused the file itself, so sending it again would not help. */
export class FileRefusedError extends Error {
  readonly reason: 'type' | 'size';

  constructor(reason: 'type' | 'size') {
    super(`The upload was refused because of its ${reason}`);
    this.reason = reason;
  }
}

/** Stores files with the backend. The app provides it. */
export abstract class FileUploader {
  /** Returns the asset ID. `accept` is the filter that the file was picked with. */
  abstract uploadFile(file: File, accept?: string, options?: FileUploadOptions): Promise<string>;
}
