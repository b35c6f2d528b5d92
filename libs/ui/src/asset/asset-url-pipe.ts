import { Pipe, type PipeTransform } from '@angular/core';
import { type ImageReference, getImageUrl } from './image-url.ts';

/** The address of a picture in the first of the sizes that it has. */
@Pipe({ name: 'slAssetUrl' })
export class AssetUrlPipe implements PipeTransform {
  transform(image: ImageReference | null | undefined, sizes?: string | readonly string[]): string {
    return getImageUrl(image, sizes);
  }
}
