/*
 * Shows an event's photos as a horizontal row that loads page by page. The inputs form a filter,
 * which the template passes to the scroller together with the data source; the source then fetches
 * sections of photos with that filter. Pressing a photo marks it in the row and emits its UUID,
 * and the parent decides what follows. An empty row offers to add photos if the event's context is
 * known and the user has the permission.
 */
import { Component, computed, inject, input, output, signal } from '@angular/core';
import type { GalleryItem, GallerySection } from '#generated/gallery';
import { SlPagedScrollerComponent } from '#ui/list/sl-paged-scroller-component.ts';
import { SlStreamItemDirective } from '#ui/list/sl-stream-item-directive.ts';
import { createPagedDataSource } from '#ui/list/create-paged-data-source.ts';
import { HasPermissionPipe } from '#app/session/has-permission-pipe.ts';
import { sizeOfPhoto } from '../feed/photo-ratio.ts';
import { SlGalleryPhotoComponent } from '../feed/sl-gallery-photo-component.ts';
import { GalleryMessages } from '../gallery-messages.ts';
import { GALLERY_EVENT_STREAM, GalleryService } from '../gallery-service.ts';
import { SlPhotoGalleryAddPhotoComponent } from './sl-photo-gallery-add-photo-component.ts';

/** The photos of an event in one row. The page decides what a press on a photo opens. */
@Component({
  selector: 'sl-gallery-photo-event-stream',
  imports: [
    HasPermissionPipe,
    SlGalleryPhotoComponent,
    SlPagedScrollerComponent,
    SlPhotoGalleryAddPhotoComponent,
    SlStreamItemDirective,
  ],
  template: `
    <sl-paged-scroller horizontal [dataSource]="photos" [filter]="filter()">
      <ng-template let-section [slStreamItem]="photos">
        <div class="section">
          @for (photo of section.item; track photo.galleryPhotoUuid) {
            <button
              type="button"
              [attr.aria-pressed]="isBannerSelected(photo)"
              [style.aspect-ratio]="ratioOf(photo)"
              (click)="clickItem(photo)"
            >
              <sl-gallery-photo [photo]="photo" />
            </button>
          }
        </div>
      </ng-template>
      <div sl-empty-state class="empty">
        @if (contextHash() && ('GALLERY_ADD_PHOTO' | hasPermission)) {
          <sl-photo-gallery-add-photo [place]="['event', contextHash()]" />
          {{ messages.EMPTY_HINT }}
        } @else {
          {{ messages.EMPTY_EVENT }}
        }
      </div>
    </sl-paged-scroller>
  `,
  styles: `
    :host {
      --feed-item-margin-vert: 0;
      --feed-item-margin-side: 2px;
      display: block;
      min-width: 0;
    }
    .section,
    .empty {
      display: flex;
      align-items: center;
      gap: 4px;
    }
    .empty {
      gap: 0.75rem;
      color: var(--sl-text-muted);
    }
    button {
      height: 109px;
      border-radius: var(--sl-radius-medium);
    }
    [aria-pressed='true'] {
      outline: 3px solid var(--sl-primary);
      outline-offset: -3px;
    }
  `,
})
export class SlGalleryPhotoEventStreamComponent {
  private readonly client = inject(GalleryService).client;

  /** The event's content hash. */
  readonly contentHash = input.required<string>();
  /** The event's context hash. If it is empty, photos can't be added here. */
  readonly contextHash = input('');
  readonly searchQuery = input('');

  /** Emits the photo's UUID. */
  readonly galleryPhotoClick = output<string>();

  protected readonly messages = GalleryMessages;
  /**
   * Lives only in this component: the parent hears about a selection but can't set or clear it
   * from outside.
   */
  protected readonly selectedGalleryPhoto = signal('');
  /**
   * Combines both inputs into one value, so a change of the event or of the search text reaches
   * the scroller as a new filter.
   */
  protected readonly filter = computed(() => ({
    contentHash: this.contentHash(),
    searchQuery: this.searchQuery(),
  }));
  /**
   * The filter given here is only the starting value with the right shape; the real one comes from
   * the template.
   */
  protected readonly photos = createPagedDataSource<GallerySection, ReturnType<typeof this.filter>>(
    {
      streamName: GALLERY_EVENT_STREAM,
      filter: { contentHash: '', searchQuery: '' },
      // Offset and limit count sections, not photos, because each entry of the answer is a section
      // that may hold several photos.
      fetch: async ({ offset, limit, filter }) => {
        const { photos } = await this.client.fetchGalleryPhotos({ offset, limit, ...filter });
        // Each entry needs an ID for the list. An empty or absent metadata ID falls back to the
        // UUID of the section's first photo, and a section without photos ends up with an empty
        // ID.
        return photos.map(({ itemMetadata, item }) => ({
          itemId: itemMetadata?.id || (item?.item[0]?.galleryPhotoUuid ?? ''),
          item: item!,
        }));
      },
    },
  );

  protected isBannerSelected(photo: GalleryItem): boolean {
    return photo.galleryPhotoUuid === this.selectedGalleryPhoto();
  }

  /**
   * Gives each button its width before the image has loaded, as the height is fixed at 109px. A
   * photo of 400 by 200 has the ratio 2 and becomes 218px wide. If a side is missing or 0, the
   * ratio 1 makes a square and avoids a division by zero.
   */
  protected ratioOf(photo: GalleryItem): number {
    const { width, height } = sizeOfPhoto(photo);
    return width && height ? width / height : 1;
  }

  /**
   * Pressing the selected photo again doesn't clear the selection, but it does emit again, so the
   * parent can reopen what it showed.
   */
  protected clickItem({ galleryPhotoUuid }: GalleryItem): void {
    this.selectedGalleryPhoto.set(galleryPhotoUuid);
    this.galleryPhotoClick.emit(galleryPhotoUuid);
  }
}
