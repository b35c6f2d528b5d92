/*
 * Shows a horizontally scrolling row of banners and writes the clicked one to the two-way
 * `selected` model. The scroller gets its items from the `search` stream of the injected client,
 * with a filter computed from the inputs, so a changed type or category gives a new filter. Tiles
 * that don't come from the stream, for a plain color and for the picture chosen before, are passed
 * as templates and placed at its head. A selection is either a color or a picture, and the outline
 * of each tile is derived from it.
 */
import {
  Component,
  type TemplateRef,
  booleanAttribute,
  computed,
  inject,
  input,
  model,
  viewChild,
} from '@angular/core';
import { BannerType } from '#domain/banner/banner-type.ts';
import type { Banner, Banner_Category } from '#generated/banner';
import type { ImageInfo } from '#generated/common';
import { getImageUrl } from '#ui/asset/image-url.ts';
import { SlStreamItemDirective } from '#ui/list/sl-stream-item-directive.ts';
import { SlStreamScrollerComponent } from '#ui/list/sl-stream-scroller-component.ts';
import { ChallengeListsService } from '#app/community/challenge-data/challenge-lists-service.ts';
import type { ChallengePicture } from '#app/community/challenge-data/challenge-content-info-service.ts';
import { ChallengesMessages } from '../challenges-messages.ts';
import { SlColorTileComponent } from './sl-color-tile-component.ts';

/**
 * The optional `color` that can only be undefined lets the code read `selected()?.color` on either
 * kind of choice without narrowing it first.
 */
type Choice =
  (ChallengePicture & { readonly color?: undefined }) | { readonly color: string } | null;

/**
 * Only what the color tile shows while no color is selected. It isn't a selection, so the tile
 * gets no outline until the user picks a color.
 */
const DEFAULT_COLOR = '#ffffff';

/**
 * A row of the library's pictures of one type. If allowed, it starts with a tile for a plain color.
 */
@Component({
  selector: 'sl-challenge-banner-library-stream',
  imports: [SlColorTileComponent, SlStreamItemDirective, SlStreamScrollerComponent],
  template: `
    <ng-template #colorTile>
      <sl-color-tile
        [class.selected]="!!color()"
        [color]="color() || defaultColor"
        (colorChange)="selected.set({ color: $event })"
      />
    </ng-template>
    <ng-template #initialTile>
      @if (initial(); as banner) {
        <button
          type="button"
          [class.selected]="isSelected(banner.bannerHash)"
          [attr.aria-pressed]="isSelected(banner.bannerHash)"
          (click)="pick(banner.bannerHash, banner.image)"
        >
          <img [alt]="messages.CHOSEN_BEFORE" [src]="urlOf(banner.image)" />
        </button>
      }
    </ng-template>
    <sl-stream-scroller
      horizontal
      rpcStream="search"
      rpcControl="searchControl"
      [service]="client"
      [filter]="streamFilter()"
      [extraHeadItems]="headItems()"
    >
      <ng-template let-banner [slStreamItem]="client.search">
        <button
          type="button"
          [class.selected]="isSelected(banner.bannerHash)"
          [attr.aria-pressed]="isSelected(banner.bannerHash)"
          (click)="pick(banner.bannerHash, banner.image)"
        >
          <img loading="lazy" [alt]="nameOf(banner)" [src]="urlOf(banner.image)" />
        </button>
      </ng-template>
    </sl-stream-scroller>
  `,
  styles: `
    :host {
      --tile-ratio: 1;
      display: block;
    }
    :host(.wide) {
      --tile-ratio: 2.4;
    }
    button,
    sl-color-tile {
      display: block;
      height: 5rem;
      margin: 4px;
      aspect-ratio: var(--tile-ratio);
      border-radius: var(--sl-radius-medium);
      background: var(--sl-bg-sunken);
      overflow: hidden;
    }
    .selected {
      outline: 3px solid var(--sl-primary);
      outline-offset: 1px;
    }
    img {
      display: block;
      width: 100%;
      height: 100%;
      object-fit: cover;
    }
  `,
  host: { '[class.wide]': 'type() === "CHALLENGE_HEADER"' },
})
export class ChallengeBannerLibraryStreamComponent {
  /**
   * The header type also sets the `wide` class, which changes the tile ratio from 1 to 2.4. With a
   * height of 5rem, such a tile is 12rem wide instead of 5rem.
   */
  readonly type = input<BannerType>(BannerType.CHALLENGE_HEADER);
  readonly categories = input<readonly Banner_Category[]>([]);
  /**
   * The bare attribute is enough to turn it on. While it is off, `headItems` leaves the color tile
   * out, but a caller's `selected` may still hold a color.
   */
  readonly enableColorPicker = input(false, { transform: booleanAttribute });
  readonly selected = model<Choice>(null);
  /**
   * The picture that is already selected. It comes first, even if the library no longer offers it.
   */
  readonly initial = input<{
    readonly bannerHash: string;
    readonly image: ImageInfo | undefined;
  }>();

  protected readonly client = inject(ChallengeListsService).banners;
  protected readonly messages = ChallengesMessages;
  protected readonly defaultColor = DEFAULT_COLOR;
  /**
   * Empty if a picture or nothing is selected. The color tile uses this both for its outline and
   * to fall back to the default color.
   */
  protected readonly color = computed(() => this.selected()?.color ?? '');
  /**
   * The initial picture is passed as `excluded` because it has its own tile at the head and would
   * otherwise appear twice. The categories become one string separated by commas.
   */
  protected readonly streamFilter = computed(() => ({
    query: '',
    categories: this.categories().join(','),
    excluded: this.initial()?.bannerHash ?? '',
    type: this.type(),
  }));

  private readonly colorTile = viewChild.required<TemplateRef<unknown>>('colorTile');
  private readonly initialTile = viewChild.required<TemplateRef<unknown>>('initialTile');
  /**
   * The order here is the order on screen: the color tile first, then the initial picture. Each is
   * added only if it applies, since an empty template would still count as an item.
   */
  protected readonly headItems = computed(() => [
    ...(this.enableColorPicker() ? [this.colorTile()] : []),
    ...(this.initial() ? [this.initialTile()] : []),
  ]);

  protected readonly urlOf = (image: ImageInfo | undefined) =>
    getImageUrl(image, ['bannerlibpreview', 'cardbanner']);

  /**
   * The keywords serve as the alternative text, so `['sea', 'sunset']` gives "sea sunset". A
   * banner without keywords falls back to its hash, which keeps the text from being empty.
   */
  protected readonly nameOf = ({ keyword, bannerHash }: Banner) => keyword.join(' ') || bannerHash;

  /**
   * A color or an uploaded picture has no `bannerHash`, so no tile is marked for them.
   */
  protected isSelected(bannerHash: string): boolean {
    const selected = this.selected();
    return !!selected && 'bannerHash' in selected && selected.bannerHash === bannerHash;
  }

  /**
   * Stores only the hash and the image, for the initial tile and the streamed ones alike. The
   * object is new each time, so clicking the selected tile again notifies the parent again.
   */
  protected pick(bannerHash: string, image: ImageInfo | undefined): void {
    this.selected.set({ bannerHash, image });
  }
}
