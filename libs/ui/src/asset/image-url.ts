import type { ImageInfo } from '#generated/common';
import { toAssetUrl } from './asset-url.ts';

/** A picture in all its sizes, or the path or address of one. */
export type ImageReference = string | Pick<ImageInfo, 'size'>;

/** The path of the first size that the picture has; the last resort is `fallback`. */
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

/** The addresses of all these sizes that the picture has, else that of the raw one. */
export function getImageUrls(
  image: ImageReference | null | undefined,
  sizes: readonly string[],
): string[] {
  const urls = sizes.map(size => getImageUrl(image, size, '')).filter(Boolean);
  return urls.length ? urls : [getImageUrl(image)].filter(Boolean);
}
