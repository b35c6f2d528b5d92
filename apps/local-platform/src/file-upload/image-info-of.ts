import { create } from '@bufbuild/protobuf';
import { Code, ConnectError } from '@connectrpc/connect';
import { imageSize } from 'image-size';
import { type ImageInfo, ImageInfoSchema } from '#generated/common';
import type { School } from '../school.ts';
import { assets } from './assets.ts';

/** The hosted backend creates these sizes of a picture. Here, all of them are the uploaded file. */
const SIZE_NAMES = ['raw', 'blurloading1', 'cardbanner', 'longcardbanner'];
/** From this EXIF orientation on, a photo is stored rotated by 90 degrees. */
const FIRST_SIDEWAYS_ORIENTATION = 5;

/**
 * Returns the sizes of an uploaded picture. Throws if the path doesn't belong to a picture of the
 * school.
 */
export function imageInfoOf(school: School, assetPath: string): ImageInfo {
  const asset = assets(school).get(assetPath);
  if (!asset) throw new ConnectError('This picture was not uploaded', Code.InvalidArgument);
  const size = { path: assetPath, ...measure(asset.bytes) };
  return create(ImageInfoSchema, {
    size: Object.fromEntries(SIZE_NAMES.map(name => [name, size])),
  });
}

function measure(bytes: Uint8Array): { width: number; height: number } {
  try {
    const { width, height, orientation = 1 } = imageSize(bytes);
    return orientation < FIRST_SIDEWAYS_ORIENTATION
      ? { width, height }
      : { width: height, height: width };
  } catch {
    throw new ConnectError('This file is not a picture', Code.InvalidArgument);
  }
}
