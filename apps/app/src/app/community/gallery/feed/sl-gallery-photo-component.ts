/*
 * Displays a gallery item as an image that fills its container, with sources and alternative text
 * computed from the photo input.
 */
import { Component, computed, input } from '@angular/core';
import type { GalleryItem } from '#generated/gallery';
import { getImageUrls } from '#ui/asset/image-url.ts';
import { stripHtml } from '#ui/html/sanitize-html.ts';
import { SlImageComponent } from '#ui/image/sl-image-component.ts';
import { GalleryMessages } from '../gallery-messages.ts';

const SIZES = ['blurloading1', 'cardbanner'];

/** A photo as a tile. */
@Component({
  selector: 'sl-gallery-photo',
  imports: [SlImageComponent],
  template: '<sl-image [srcs]="srcs()" [alt]="alt()" />',
  styles: `
    :host,
    sl-image {
      display: block;
      width: 100%;
      height: 100%;
    }
    sl-image {
      border-radius: var(--sl-radius-medium);
    }
  `,
})
export class SlGalleryPhotoComponent {
  readonly photo = input.required<GalleryItem>();

  protected readonly srcs = computed(() => getImageUrls(this.photo().imageInfo, SIZES));
  /**
   * The description may contain HTML, but an `alt` attribute shows markup literally, so the tags
   * are stripped first. The text names the author as well, so a photo without a description can
   * still be told apart.
   */
  protected readonly alt = computed(() => {
    const { description, authorDisplayName } = this.photo();
    return GalleryMessages.OPEN_PHOTO(stripHtml(description), authorDisplayName);
  });
}
