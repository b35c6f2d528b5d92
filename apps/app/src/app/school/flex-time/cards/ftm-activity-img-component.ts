import { Component, computed, input } from '@angular/core';
import type { FlexTimeActivity } from '#generated/flex_time';
import { getImageUrl } from '#ui/asset/image-url.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';

/** The picture of an activity: the uploaded one, its banner, or the flex time icon. */
@Component({
  selector: 'sl-ftm-activity-img',
  imports: [SlIconComponent],
  template: `
    @if (url(); as url) {
      <img alt="" loading="lazy" [src]="url" />
    } @else {
      <sl-icon iconName="sl-flextime-menu-o" />
    }
  `,
  styles: `
    :host {
      flex: none;
      display: grid;
      place-items: center;
      width: 2.25rem;
      aspect-ratio: 1;
      border-radius: var(--sl-radius-medium);
      background: color-mix(in srgb, var(--sl-color-flextime) 12%, var(--sl-bg-card));
      color: var(--sl-color-flextime);
      overflow: hidden;
    }
    img {
      width: 100%;
      height: 100%;
      object-fit: cover;
    }
  `,
})
export class FtmActivityImgComponent {
  readonly activity = input<FlexTimeActivity>();

  protected readonly url = computed(() => {
    const activity = this.activity();
    const uploaded = activity?.asset.case === 'imagePath' && activity.asset.value;
    return getImageUrl(uploaded || activity?.bannerImage, ['studio', 'bannerlibpreview']);
  });
}
