import type { ImageInfo } from '#generated/common';
import { toAssetUrl } from './asset-url.ts';

/** A picture with all its sizes, or the path or URL of a picture. */
export type ImageReference = string | Pick<ImageInfo, 'size'>;

/**
 * Returns the path of the picture in the first of these sizes that exists, or else in the size
 * `fallback`.
 */
export function getImagePath(
  image: ImageReference | null | undefined,
  sizes: string | readonly string[] = [],
  fallback = 'raw',
): string {
  if (typeof image === 'string' || !image) return image ?? '';
  const size = [sizes, fallback].flat().find(size => image.size[size]);
  return (size && image.size[size]?.path) ?? '';
}

export function getImageUrl(...reference: Parameters<typeof getImagePath>): string {
  return toAssetUrl(getImagePath(...reference));
}

/** Returns the URLs of all these sizes that exist, or the URL of the original picture. */
export function getImageUrls(
  image: ImageReference | null | undefined,
  sizes: readonly string[],
): string[] {
  const urls = sizes.map(size => getImageUrl(image, size, '')).filter(Boolean);
  return urls.length ? urls : [getImageUrl(image)].filter(Boolean);
}
