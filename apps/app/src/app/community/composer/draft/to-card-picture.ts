import { loadImage } from '#ui/asset/image-size.ts';
import { toAssetUrl } from '#ui/asset/asset-url.ts';

/**
 * Returns an uploaded picture in the form that cards use. Undefined if it can't be loaded, and the
 * card is shown without it.
 */
export async function toCardPicture(path: string) {
  try {
    const { naturalWidth: width, naturalHeight: height } = await loadImage(toAssetUrl(path));
    return { size: { raw: { path, width, height } } };
  } catch {
    return undefined;
  }
}
