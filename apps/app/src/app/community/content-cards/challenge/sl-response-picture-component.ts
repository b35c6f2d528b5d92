/*
 * Draws a response as a photo, or as centered text with a font size that suits the box. For a
 * text, an observer writes the measured box to size, from which fit gets the font size and
 * possibly a reduced length; isCut and shownBody then shorten the text. The More button sets
 * isExpanded, which restores the whole text, lifts the limit on the height and ends the measuring.
 * For a photo, its own proportions determine the shape of the box.
 */
import {
  Component,
  DestroyRef,
  ElementRef,
  afterNextRender,
  booleanAttribute,
  computed,
  inject,
  input,
  linkedSignal,
  signal,
} from '@angular/core';
import { ChallengeType } from '#domain/challenge/challenge-values.ts';
import type { ChallengeResponseCard } from '#generated/challenge';
import { getImageUrl } from '#ui/asset/image-url.ts';
import { calculateTextFit } from '#ui/headline/calculate-text-fit.ts';
import { SafeHtmlDirective } from '#ui/html/safe-html-directive.ts';
import { keepLineBreaks, safeHtmlTruncate, stripHtml } from '#ui/html/sanitize-html.ts';
import { SlImageComponent } from '#ui/image/sl-image-component.ts';
import { challengeClrToHex } from '#app/community/challenge-data/challenge-colors.ts';
import { ChallengeCardMessages } from './challenge-card-messages.ts';

/**
 * The upper bound for fitting the font size, in pixels; smallestText is the lower one.
 */
const LARGEST_TEXT = 29;
/**
 * In pixels, equal to the 1.5rem around the text at a root font size of 16px.
 */
const PADDING = 24;
/**
 * Width divided by height, so a smaller value would permit taller boxes.
 */
const TALLEST_RATIO = 4 / 5;

/**
 * Shows the photo of a response, or its text on the chosen background. Without a background, the
 * text stands on a light version of the challenge's color.
 */
@Component({
  selector: 'sl-response-picture',
  imports: [SafeHtmlDirective, SlImageComponent],
  template: `
    @if (urls().length) {
      <sl-image [srcs]="urls()" [backgroundSize]="isText() ? 'cover' : 'contain'" />
    }
    @if (isText()) {
      <div class="body" [style.font-size.px]="fit().fontSize">
        <p>
          <span [slSafeHtml]="shownBody()"></span>
          @if (isCut() && !clipped()) {
            &ngsp;<button type="button" class="more press-area" (click)="isExpanded.set(true)">
              {{ messages.MORE }}
            </button>
          }
        </p>
      </div>
    }
  `,
  styles: `
    :host {
      position: relative;
      display: grid;
      width: 100%;
      min-height: 12rem;
      border-radius: var(--sl-radius-large);
      background-color: var(--sl-bg-sunken);
      overflow: hidden;
    }
    /* A photo is scaled down but never cropped. */
    :host(:not(.text)) {
      min-height: min(12rem, var(--response-picture-height, 12rem));
      max-height: var(--response-picture-height, 60vh);
    }
    :host(.text) {
      aspect-ratio: 17 / 16;
      background-color: color-mix(in srgb, var(--challenge-color) 18%, var(--sl-bg-card));
      max-height: var(--response-picture-height, 28rem);
    }
    :host(.expanded) {
      max-height: none;
      aspect-ratio: auto !important;
    }
    sl-image {
      position: absolute;
      inset: 0;
      background: none;
    }
    .body {
      position: relative;
      display: grid;
      place-content: center;
      padding: 1.5rem;
      font-weight: 700;
      line-height: 1.35;
      text-align: center;
      overflow-wrap: anywhere;
    }
    /* The text has its own background, because it must be readable on any picture and color. */
    :host(.has-background) p {
      padding: 0.5rem 0.75rem;
      border-radius: var(--sl-radius-medium);
      background: color-mix(in srgb, var(--sl-bg-card) 88%, transparent);
    }
    .more {
      font: var(--sl-type-label-md);
      color: var(--sl-text-link);
    }
  `,
  host: {
    '[class.text]': 'isText()',
    '[class.expanded]': 'isExpanded()',
    '[class.has-background]': 'response().backgroundImage || color()',
    '[style.background-color]': 'color()',
    '[style.--challenge-color]': 'challengeColor()',
    '[style.aspect-ratio]': 'ratio()',
  },
})
export class SlResponsePictureComponent {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly response = input.required<ChallengeResponseCard>();
  readonly smallestText = input(16);
  /** Cuts a long text without offering to show the rest. */
  readonly clipped = input(false, { transform: booleanAttribute });

  protected readonly messages = ChallengeCardMessages;
  protected readonly isText = computed(() => this.response().type === ChallengeType.TEXT);
  /**
   * Folds the text again when another response arrives. The source is the hash, so a new object
   * for the same response leaves an unfolded text open.
   */
  protected readonly isExpanded = linkedSignal({
    source: computed(() => this.response().contextHash),
    computation: () => false,
  });
  /**
   * Null removes the inline style, and the color from the stylesheet applies.
   */
  protected readonly color = computed(() => {
    const { background } = this.response();
    return background.case === 'backgroundColor' ? background.value : null;
  });
  protected readonly challengeColor = computed(() => challengeClrToHex(this.response().color));
  /**
   * The featured image takes precedence over the background. The Set drops a repeated URL and the
   * filter drops empty ones; if none remains, the template draws no image.
   */
  protected readonly urls = computed(() => {
    const { featuredImage, backgroundImage } = this.response();
    const image = featuredImage ?? backgroundImage;
    const blurred = getImageUrl(image, 'blurloading1', '');
    const sharp = getImageUrl(image, ['longcardbanner', 'cardbanner', 'banner']);
    return [...new Set([blurred, sharp])].filter(Boolean);
  });

  /**
   * Null leaves the shape of a text to the stylesheet. A photo of 600 by 1200 has the ratio 0.5,
   * which is raised to 0.8, while 1600 by 900 keeps its 1.78. If a side is missing or zero, the
   * box is square.
   */
  protected readonly ratio = computed(() => {
    const { width, height } = this.response().featuredImage?.size['raw'] ?? {};
    if (this.isText()) return null;
    return width && height ? Math.max(width / height, TALLEST_RATIO) : 1;
  });

  private readonly body = computed(() => keepLineBreaks(this.response().body));
  /**
   * Starting values, which let fit work before the host has been measured.
   */
  private readonly size = signal({ width: 400, height: 320 });
  /**
   * Fits the text without its tags, as they take up no room on the screen.
   */
  protected readonly fit = computed(() => {
    const { width, height } = this.size();
    return calculateTextFit(
      stripHtml(this.body()),
      width,
      height,
      LARGEST_TEXT,
      this.smallestText(),
    );
  });
  /**
   * A reduced length that is missing or 0 counts as a text that fits.
   */
  protected readonly isCut = computed(() => !!this.fit().reducedTextLength && !this.isExpanded());
  protected readonly shownBody = computed(() => {
    const length = this.fit().reducedTextLength;
    if (!length || !this.isCut()) return this.body();
    // Cuts 5 below the reduced length but never below 1, so 120 becomes 115 and 3 becomes 1. Three
    // dots mark the cut only if clipped is set, because otherwise the More button follows.
    return safeHtmlTruncate(this.body(), Math.max(1, length - 5), this.clipped() ? '...' : '');
  });

  constructor() {
    // Injected up here because the callback below runs outside the injection context.
    const destroyRef = inject(DestroyRef);
    // Waits for the browser, as this callback doesn't run during server rendering, where there is
    // no layout to measure.
    afterNextRender(() => {
      const resizes = new ResizeObserver(() => {
        // The complete text determines its own height, so keep the font size.
        if (this.isExpanded()) return;
        const { clientWidth, clientHeight } = this.host;
        // A host of 400 by 376 leaves 328 by 304 for the text, since 72 is taken off each side
        // length.
        this.size.set({ width: clientWidth - 3 * PADDING, height: clientHeight - 3 * PADDING });
      });
      // The observer also reports when it starts, which replaces the starting values of size.
      resizes.observe(this.host);
      // Ends the observation together with the component, so no callback writes to size
      // afterwards.
      destroyRef.onDestroy(() => resizes.disconnect());
    });
  }
}
