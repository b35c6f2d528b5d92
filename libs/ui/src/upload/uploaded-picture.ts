import { toAssetUrl } from '../asset/index.ts';

/** A picture of the list: stored already, or on its way. */
export interface UploadedPicture {
  readonly url: string;
  readonly state: 'uploading' | 'stored' | 'failed';
  /** The reference of a stored picture. */
  readonly asset?: string;
  readonly file?: File;
}

export function toStoredPicture(asset: string): UploadedPicture {
  return { url: toAssetUrl(asset), state: 'stored', asset };
}

/** The list with the picture at `from` standing at `to`. */
export function movePicture<T>(pictures: readonly T[], from: number, to: number): T[] {
  const rest = pictures.toSpliced(from, 1);
  return rest.toSpliced(to, 0, pictures[from]!);
}
