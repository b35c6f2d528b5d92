import { Component, input } from '@angular/core';
import { SlTilesCarouselComponent } from '#ui/carousel/sl-tiles-carousel-component.ts';
import { ViewIdMessages } from './view-id-messages.ts';

/** The holder's stickers. The no-access mark comes first. */
@Component({
  selector: 'sl-view-id-sticker',
  imports: [SlTilesCarouselComponent],
  template: `
    @if (noAccess(); as url) {
      <img [alt]="messages.NO_ACCESS" [src]="url" />
    }
    @if (stickerList().length) {
      <sl-tiles-carousel [gutter]="8">
        @for (url of stickerList(); track $index) {
          <img [alt]="messages.STICKER" [src]="url" />
        }
      </sl-tiles-carousel>
    }
  `,
  styles: `
    :host {
      --size: 5rem;
      display: flex;
      gap: 0.5rem;
    }
    sl-tiles-carousel {
      flex: 1;
      min-width: 0;
    }
    img {
      flex: none;
      width: var(--size);
      max-width: none;
      height: var(--size);
      object-fit: contain;
    }
    @media (width < 960px) {
      :host {
        --size: 3.75rem;
      }
    }
  `,
})
export class ViewIdStickerComponent {
  readonly stickerList = input.required<readonly string[]>();
  readonly noAccess = input('');

  protected readonly messages = ViewIdMessages;
}
