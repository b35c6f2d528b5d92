import { toAssetUrl } from '../asset/asset-url.ts';
import { FileUploadStatus } from './file-upload-status.ts';

/** A picture in a field. It is either stored or being uploaded. */
export interface UploadedPicture {
  readonly status: FileUploadStatus;
  /** Empty until the picture has been uploaded. */
  readonly asset: string;
  readonly file?: File;
  readonly url?: string;
}

export function toStoredPicture(asset: string): UploadedPicture {
  return { status: FileUploadStatus.DONE, asset, url: toAssetUrl(asset) };
}

export function toPickedPicture(file: File): UploadedPicture {
  return { status: FileUploadStatus.UPLOADING, asset: '', file };
}

/** Returns the list with the picture moved from `from` to `to`. */
export function movePicture<T>(pictures: readonly T[], from: number, to: number): T[] {
  const rest = pictures.toSpliced(from, 1);
  return rest.toSpliced(to, 0, pictures[from]!);
}
