/*
 * Shows one celebration, passed in as the dialog's data, in a layout that depends on its kind.
 * Points get a fixed trophy picture, while another kind gets the celebration's own image if there
 * is one. The hidden progressive image receives the candidate URLs, and the visible picture shows
 * the URL which that component reports. Confetti starts after the first render if the data asks
 * for it.
 */
import { DIALOG_DATA } from '@angular/cdk/dialog';
import { Component, afterNextRender, inject } from '@angular/core';
import { getImageUrl } from '#ui/asset/image-url.ts';
import { fireConfetti } from '#ui/confetti/fire-confetti.ts';
import { SafeHtmlDirective } from '#ui/html/safe-html-directive.ts';
import { SlProgressiveImageComponent } from '#ui/image/sl-progressive-image-component.ts';
import { LayerTitleDirective } from '#ui/layer/layer-title-directive.ts';
import { type Celebration, CelebrationMessages } from '../celebration.ts';

/** Fills the screen for a moment when the user receives points or a badge. */
@Component({
  selector: 'sl-celebration',
  imports: [LayerTitleDirective, SafeHtmlDirective, SlProgressiveImageComponent],
  template: `
    @if (data.kind === 'points') {
      <img src="/assets/points/trophys_Points-2.svg" width="132" height="132" alt="" />
    } @else if (images.length) {
      <sl-progressive-image #badge hidden [images]="images" />
      <div class="picture">
        @if (badge.image(); as url) {
          <img [src]="url" alt="" />
        }
      </div>
    }
    <!-- eslint-disable-next-line @angular-eslint/template/elements-content -- the directive fills it -->
    <h1 slLayerTitle [slSafeHtml]="headline"></h1>
    @if (data.kind === 'badge') {
      <hr />
    }
    <div class="body" [slSafeHtml]="data.body"></div>
  `,
  styleUrl: './celebration-component.css',
  host: { '[class]': 'data.kind' },
})
export class CelebrationComponent {
  protected readonly data = inject<Celebration>(DIALOG_DATA);
  /**
   * An empty text also falls back to the headline of the kind, which ?? would not do.
   */
  protected readonly headline = this.data.text || CelebrationMessages.HEADLINES[this.data.kind];
  /**
   * Empty URLs are dropped, so with neither URL the list has length 0 and the template leaves out
   * the picture.
   */
  protected readonly images = [
    getImageUrl(this.data.image, 'blurloading1', ''),
    getImageUrl(this.data.image, ['longcardbanner', 'cardbanner', 'banner']),
  ].filter(Boolean);

  constructor() {
    // Starts when the modal is open, so that the confetti falls above it.
    afterNextRender(() => {
      if (this.data.showConfetti) void fireConfetti();
    });
  }
}
