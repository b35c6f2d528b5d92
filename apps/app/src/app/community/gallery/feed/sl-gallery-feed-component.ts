/*
 * Shows a gallery as a stream of sections, each with an optional title and a grid of photo
 * buttons. The scroller is created only after the host has been measured, since the grids need the
 * ratio limits derived from its width. Scope and query are merged into the filter that the
 * scroller receives together with the client. The component keeps no list of its own: it passes
 * the stream's control on to the parent and reports a pressed photo by its UUID.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import type { GallerySection } from '#generated/gallery';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { FitGridTileDirective, SlFitGridComponent } from '#ui/fit-grid/sl-fit-grid-component.ts';
import type { ListSource } from '#ui/list/list-source.ts';
import { SlStreamItemDirective } from '#ui/list/sl-stream-item-directive.ts';
import { SlStreamScrollerComponent } from '#ui/list/sl-stream-scroller-component.ts';
import { GalleryMessages } from '../gallery-messages.ts';
import type { GalleryScope } from '../gallery-scope.ts';
import { GALLERY_FEED, GalleryService } from '../gallery-service.ts';
import { injectRowRatio, sizeOfPhoto } from './photo-ratio.ts';
import { SlGalleryPhotoComponent } from './sl-gallery-photo-component.ts';

/**
 * In pixels. The grid and the ratio calculation must use the same height: a host 436 pixels wide
 * gives 436 / 109 = 4 as the maximum and 3.4 as the minimum ratio.
 */
const ROW_HEIGHT = 109;

/** The live list of a gallery's photos, grouped by day. */
@Component({
  selector: 'sl-gallery-feed',
  imports: [
    FitGridTileDirective,
    SlEmptyStateComponent,
    SlFitGridComponent,
    SlGalleryPhotoComponent,
    SlStreamItemDirective,
    SlStreamScrollerComponent,
  ],
  template: `
    @if (ratio(); as ratio) {
      <sl-stream-scroller
        slTrimmed
        clearOnRestart
        rpcStream="streamV2"
        rpcControl="streamV2Control"
        [slStreamControl]="streamName"
        [service]="client"
        [filter]="filter()"
        [bufferAmount]="1"
        [loadThreshold]="3"
        (streamControlCreated)="streamControlCreated.emit($any($event))"
      >
        <ng-template let-section [slStreamItem]="client.streamV2">
          @if (section.title) {
            <h3 class="header-xs">{{ section.title }}</h3>
          }
          <sl-fit-grid
            [rowHeight]="rowHeight"
            [minAspectRatio]="ratio.min"
            [maxAspectRatio]="ratio.max"
          >
            @for (photo of section.item; track photo.galleryPhotoUuid) {
              <button
                type="button"
                slFitGridTile
                [tileWidth]="sizeOf(photo).width"
                [tileHeight]="sizeOf(photo).height"
                (click)="openItem.emit(photo.galleryPhotoUuid)"
              >
                <sl-gallery-photo [photo]="photo" />
              </button>
            }
          </sl-fit-grid>
        </ng-template>
        @if (query()) {
          <sl-empty-state sl-stream-empty [title]="messages.NOTHING_FOUND" />
        } @else {
          <sl-empty-state
            sl-stream-empty
            [title]="scope().contentHash ? messages.EMPTY_EVENT : messages.EMPTY"
            [subtitle]="canAddPhotos() ? messages.EMPTY_HINT : ''"
          />
        }
      </sl-stream-scroller>
    }
  `,
  styles: `
    :host {
      --feed-item-margin-vert: 0;
      display: block;
    }
    h3 {
      position: sticky;
      top: 0;
      z-index: 1;
      margin: 0;
      padding: 1rem 0 0.5rem;
      background: var(--sl-bg-canvas);
    }
    sl-empty-state {
      margin-top: 1rem;
    }
    button {
      box-sizing: border-box;
      padding: 0 4px 4px 0;
    }
  `,
})
export class SlGalleryFeedComponent {
  protected readonly client = inject(GalleryService).client;

  readonly scope = input.required<GalleryScope>();
  readonly query = input('');
  readonly canAddPhotos = input(false);

  /** Emits the UUID of the pressed photo. */
  readonly openItem = output<string>();
  /**
   * The template passes the event through `$any`, so the compiler doesn't notice if the scroller's
   * control stops matching this type.
   */
  readonly streamControlCreated = output<ListSource<GallerySection>>();

  protected readonly messages = GalleryMessages;
  /**
   * The gallery summary and the page's total pass the same constant to `refreshOn`, so the list
   * must keep this name for them to follow it.
   */
  protected readonly streamName = GALLERY_FEED;
  protected readonly rowHeight = ROW_HEIGHT;
  protected readonly sizeOf = sizeOfPhoto;
  /**
   * Has to run in a field initializer, because it injects the host element and registers a render
   * callback.
   */
  protected readonly ratio = injectRowRatio(ROW_HEIGHT);
  /**
   * Empty fields are left out instead of being sent as empty strings. With only the group hash
   * `abc` set, the filter is `{ groupHash: 'abc' }`; with nothing set it is `{}`.
   */
  protected readonly filter = computed(() => {
    // Picks the two hashes by name, because the scope of an event also carries the loaded `event`,
    // which would otherwise end up in the filter.
    const { contentHash, groupHash } = this.scope();
    const wanted = Object.entries({ query: this.query(), contentHash, groupHash });
    return Object.fromEntries(wanted.filter(([, value]) => value));
  });
}
