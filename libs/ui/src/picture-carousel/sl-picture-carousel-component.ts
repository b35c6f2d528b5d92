import { Component, booleanAttribute, computed, input, model, output } from '@angular/core';
import { type ImageReference, getImageUrl } from '../asset/image-url.ts';
import { SlBtnComponent } from '../button/sl-btn-component.ts';
import { SlImageComponent } from '../image/sl-image-component.ts';
import { SlPinchZoomDirective } from '../pinch-zoom/sl-pinch-zoom-directive.ts';
import { SlSwipeContainerComponent } from '../swipe/sl-swipe-container-component.ts';

export type PictureCaption = (position: number, count: number) => string;

const PictureCarouselMessages = {
  LABEL: 'Pictures',
  PREVIOUS: 'Previous picture',
  NEXT: 'Next picture',
  ENLARGE: 'View full screen',
  PICTURE: (position: number) => `Picture ${position}`,
  COUNTER: (position: number, count: number) => `${position} of ${count}`,
} as const;

const SIZES = ['longcardbanner', 'cardbanner', 'raw'];
const DEFAULT_RATIO = 4 / 3;

function toSlide(picture: ImageReference) {
  const sizes = typeof picture === 'string' ? {} : picture.size;
  const size = SIZES.map(name => sizes[name]).find(Boolean);
  const url = getImageUrl(picture, SIZES);
  return {
    url,
    urls: [...new Set([getImageUrl(picture, 'blurloading1', ''), url])].filter(Boolean),
    ratio: size?.width && size.height ? size.width / size.height : DEFAULT_RATIO,
  };
}

/**
 * Shows pictures one at a time, with arrows and a counter below, and loads only the nearest ones.
 * Projected content, such as a logo, can be positioned over the pictures.
 */
@Component({
  selector: 'sl-picture-carousel',
  imports: [SlBtnComponent, SlImageComponent, SlPinchZoomDirective, SlSwipeContainerComponent],
  templateUrl: './sl-picture-carousel-component.html',
  styleUrl: './sl-picture-carousel-component.css',
  host: {
    '[class.full-screen]': 'fullScreen()',
    '(keydown.arrowLeft)': 'step(-1); $event.preventDefault()',
    '(keydown.arrowRight)': 'step(1); $event.preventDefault()',
  },
})
export class SlPictureCarouselComponent {
  readonly pictures = input.required<readonly ImageReference[]>();
  readonly activeIndex = model(0);
  /** Replaces the counter. It is also shown for a single picture. */
  readonly caption = input<PictureCaption>();
  /** Fills the container. By default, the height follows the pictures. */
  readonly fullScreen = input(false, { transform: booleanAttribute });
  /** Makes a press on the picture emit `enlarge`. */
  readonly canEnlarge = input(false, { transform: booleanAttribute });
  readonly enlarge = output();

  protected readonly messages = PictureCarouselMessages;
  protected readonly slides = computed(() => this.pictures().map(toSlide));
  /** Stays valid when a picture is removed from the list. */
  protected readonly index = computed(() => this.clamp(this.activeIndex()));
  /** The height follows the tallest picture, so that the page doesn't jump between pictures. */
  protected readonly ratio = computed(() =>
    this.fullScreen() ? null : Math.min(...this.slides().map(({ ratio }) => ratio)),
  );
  protected readonly counter = computed(() =>
    (this.caption() ?? this.messages.COUNTER)(this.index() + 1, this.slides().length),
  );

  protected press(event: Event): void {
    if (!this.canEnlarge()) return;
    event.preventDefault();
    this.enlarge.emit();
  }

  protected step(by: number): void {
    this.activeIndex.set(this.clamp(this.index() + by));
  }

  private clamp(index: number): number {
    return Math.max(0, Math.min(index, this.slides().length - 1));
  }
}
