/*
 * Shows the image of a poll style in a box of fixed size, cropping what sticks out. `srcs` turns
 * the style's asset into the list of URLs that the image component takes.
 */
import { Component, computed, input } from '@angular/core';
import type { PollStyle } from '#generated/poll_style';
import { toAssetUrl } from '../asset/asset-url.ts';
import { SlImageComponent } from '../image/sl-image-component.ts';

/** A small preview of a poll's background. */
@Component({
  selector: 'sl-poll-style-preview',
  imports: [SlImageComponent],
  template: '<sl-image [srcs]="srcs()" />',
  styles: `
    :host {
      display: inline-block;
      width: 128px;
      height: 72px;
      margin: 8px;
      border-radius: 8px;
      box-shadow: var(--sl-shadow-1);
      outline: 1px solid var(--sl-border);
      overflow: hidden;
      cursor: pointer;
    }
    sl-image {
      height: 100%;
    }
  `,
})
export class SlPollStylePreviewComponent {
  readonly pollStyle = input<Pick<PollStyle, 'pollStyleAsset'>>();

  /**
   * Without a style or an asset the list is empty, so `toAssetUrl` is called only with an existing
   * asset.
   */
  protected readonly srcs = computed(() => {
    const asset = this.pollStyle()?.pollStyleAsset;
    return asset ? [toAssetUrl(asset)] : [];
  });
}
