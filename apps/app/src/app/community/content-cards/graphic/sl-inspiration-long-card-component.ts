/*
 * Shows a full graphic in its long form: the common long card frame, with the uncropped picture
 * inside if the view has one. The component passes itself to the frame, which thus can reach its
 * inputs and methods.
 */
import { Component } from '@angular/core';
import type { LongInspirationCardView } from '#generated/content_view';
import type { OverlayConfig } from '#app/shell/overlay/overlay-content.ts';
import { LongCardBase } from '../components/long-card-base.ts';
import { SlLongCardBaseComponent } from '../components/sl-long-card-base-component.ts';
import { SlCardBannerComponent } from '../components/sl-card-banner-component.ts';

@Component({
  selector: 'sl-inspiration-long-card',
  imports: [SlCardBannerComponent, SlLongCardBaseComponent],
  template: `
    <sl-long-card-base [component]="this">
      @if (content().image; as image) {
        <sl-card-banner uncropped [image]="image" [content]="content()" [imageSizes]="imageSizes" />
      }
    </sl-long-card-base>
  `,
})
export class SlInspirationLongCardComponent extends LongCardBase<LongInspirationCardView> {
  protected readonly imageSizes = ['longcardbanner', 'cardbannerfree'];

  /**
   * The colour is read when this method is called. A later change of the view doesn't reach a
   * configuration already handed over.
   */
  override registerOnOverlayConfig(hook: (config: OverlayConfig) => void): void {
    hook({ mobileTransparentNav: true, background: this.content().backgroundColor });
  }
}
