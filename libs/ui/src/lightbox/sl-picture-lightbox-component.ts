/*
 * Puts a picture carousel and a top bar into `sl-lightbox`. The content is created when the box
 * opens and removed when it closes, so each opening starts with a new carousel. `activeIndex`
 * lives outside that content, is bound both ways to the carousel, and so survives closing.
 */
import { Component, input, model, viewChild } from '@angular/core';
import type { ImageReference } from '../asset/image-url.ts';
import { SlBtnComponent } from '../button/sl-btn-component.ts';
import {
  type PictureCaption,
  SlPictureCarouselComponent,
} from '../picture-carousel/sl-picture-carousel-component.ts';
import { SlLightboxComponent } from './sl-lightbox-component.ts';

const LightboxMessages = { CLOSE: 'Close' } as const;

/** Shows pictures full screen, one at a time. Projected buttons stand in the top bar. */
@Component({
  selector: 'sl-picture-lightbox',
  imports: [SlBtnComponent, SlLightboxComponent, SlPictureCarouselComponent],
  template: `
    <sl-lightbox #box>
      @if (box.opened()) {
        <div class="screen">
          <div class="bar">
            <ng-content />
            <sl-btn variant="icon" icon="close" (pressed)="close()">{{ messages.CLOSE }}</sl-btn>
          </div>
          <sl-picture-carousel
            fullScreen
            [pictures]="pictures()"
            [caption]="caption()"
            [(activeIndex)]="activeIndex"
          />
        </div>
      }
    </sl-lightbox>
  `,
  styles: `
    .screen {
      display: grid;
      grid-template: auto minmax(0, 1fr) / minmax(0, 1fr);
      box-sizing: border-box;
      height: 100%;
      padding-block: env(safe-area-inset-top) env(safe-area-inset-bottom);
    }
    .bar {
      display: flex;
      justify-content: end;
      gap: 0.5rem;
      padding: 0.5rem;
    }
  `,
})
export class SlPictureLightboxComponent {
  readonly pictures = input.required<readonly ImageReference[]>();
  /**
   * Being a model, it also reports to the parent when the user moves to another picture.
   */
  readonly activeIndex = model(0);
  readonly caption = input<PictureCaption>();

  protected readonly messages = LightboxMessages;
  private readonly lightbox = viewChild.required(SlLightboxComponent);

  /**
   * Without an argument, it opens at the picture shown last. The index is set first, so that the
   * new carousel starts there. It is not checked against the number of pictures.
   */
  open(index = this.activeIndex()): void {
    this.activeIndex.set(index);
    this.lightbox().open();
  }

  close(): void {
    this.lightbox().close();
  }
}
