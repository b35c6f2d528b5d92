import { Pipe, type PipeTransform } from '@angular/core';
import { type ImageReference, getImageUrls } from './image-url.ts';

/** The URLs of a picture for `sl-image`, which shows the first one that loads. */
@Pipe({ name: 'slImageUrls' })
export class ImageUrlsPipe implements PipeTransform {
  transform(
    image: ImageReference | null | undefined,
    sizes: string | readonly string[] = [],
  ): string[] {
    const keys = typeof sizes === 'string' ? sizes.split(',').map(size => size.trim()) : sizes;
    return getImageUrls(image, keys);
  }
}
