import { Pipe, type PipeTransform } from '@angular/core';
import { type ImageReference, getImageUrls } from './image-url.ts';

/** The addresses of a picture for `sl-image`, which takes the first that loads. */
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
