import { Pipe, type PipeTransform } from '@angular/core';
import { type ImageReference, getImageUrl } from './image-url.ts';

/** The URL of a picture in the first of these sizes that exists. */
@Pipe({ name: 'slAssetUrl' })
export class AssetUrlPipe implements PipeTransform {
  transform(image: ImageReference | null | undefined, sizes?: string | readonly string[]): string {
    return getImageUrl(image, sizes);
  }
}
