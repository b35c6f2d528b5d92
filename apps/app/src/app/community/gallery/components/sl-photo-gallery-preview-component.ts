/*
 * Fits the newest photos of a scope into a single row as wide as the host and adds a badge with
 * the number of new ones. The group hash is first resolved to a scope, and the summary is
 * requested only once that scope is there. The row combines the summary with the measured width
 * and is recomputed when either changes. If one of the two resources fails, its message appears
 * above the row, and clicks on it are kept from the surrounding link.
 */
import { Component, Directive, computed, input } from '@angular/core';
import { FitGridTileDirective, SlFitGridComponent } from '#ui/fit-grid/sl-fit-grid-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { formatCount } from '#ui/text/format-count.ts';
import { injectRowRatio, sizeOfPhoto } from '../feed/photo-ratio.ts';
import { SlGalleryPhotoComponent } from '../feed/sl-gallery-photo-component.ts';
import { GalleryMessages } from '../gallery-messages.ts';
import { injectGroupScopeOf } from '../gallery-scope.ts';
import { createGallerySummary } from '../gallery-service.ts';

/**
 * In pixels. The host's `min-height` repeats this number to reserve the space before a row exists,
 * so change both together.
 */
const ROW_HEIGHT = 63;

/** Marks the content that `sl-photo-gallery-preview` shows if there are no photos. */
@Directive({ selector: 'sl-photo-gallery-preview-empty' })
export class SlPhotoGalleryPreviewEmptyDirective {}

/** One row with the newest photos of the Sorla or a group, and the number of new ones. */
@Component({
  selector: 'sl-photo-gallery-preview',
  imports: [
    FitGridTileDirective,
    SlFitGridComponent,
    SlGalleryPhotoComponent,
    SlLoadStatusComponent,
  ],
  template: `
    @for (source of [scope, summary]; track source) {
      <sl-load-status
        failureOnly
        [source]="source"
        [failed]="messages.LOAD_FAILED"
        (click)="keepPage($event)"
      />
    }
    @if (summary.hasValue()) {
      @if (row(); as row) {
        <!-- The link around the preview has a name. The photos' captions would be read as well. -->
        <sl-fit-grid
          aria-hidden="true"
          [rowHeight]="rowHeight"
          [minAspectRatio]="row.ratio.min"
          [maxAspectRatio]="row.ratio.max"
        >
          @for (photo of row.photos; track photo.galleryPhotoUuid) {
            <div
              slFitGridTile
              [tileWidth]="sizeOf(photo).width"
              [tileHeight]="sizeOf(photo).height"
            >
              <sl-gallery-photo [photo]="photo" />
            </div>
          }
        </sl-fit-grid>
        @if (newPhotosCountDisplay(); as count) {
          <span class="count">{{ count }}</span>
        }
      } @else if (!summary.value()?.newestPhotos?.length) {
        <ng-content select="sl-photo-gallery-preview-empty" />
      }
    }
  `,
  styles: `
    :host {
      position: relative;
      display: block;
      min-width: 0;
      min-height: 63px;
    }
    [slFitGridTile] {
      box-sizing: border-box;
      padding-right: 4px;
    }
    .count {
      position: absolute;
      right: 0.5rem;
      bottom: 0.25rem;
      padding: 0 0.5rem;
      border-radius: 1rem;
      background: var(--sl-primary);
      font: var(--sl-type-label-sm);
      color: var(--sl-bg-card);
    }
  `,
})
export class SlPhotoGalleryPreviewComponent {
  /** Empty for the Sorla. */
  readonly groupHash = input('');

  protected readonly messages = GalleryMessages;
  protected readonly rowHeight = ROW_HEIGHT;
  protected readonly sizeOf = sizeOfPhoto;

  protected readonly scope = injectGroupScopeOf(this.groupHash);
  /**
   * Undefined parameters keep the summary idle until the scope is known. The check with `hasValue`
   * comes first because `value()` throws after a failure.
   */
  protected readonly summary = createGallerySummary(() =>
    this.scope.hasValue() ? this.scope.value() : undefined,
  );
  private readonly ratio = injectRowRatio(ROW_HEIGHT);

  /** As many of the newest photos as fit into one row. */
  protected readonly row = computed(() => {
    const ratio = this.ratio();
    if (!ratio || !this.summary.hasValue()) return undefined;
    let width = 0;
    // Adds up the aspect ratios and keeps photos until the sum reaches the minimum; the one that
    // crosses it is still kept. A host 378 pixels wide has ratios from 5.4 to 6. Photos of ratio
    // 1.5 are then kept at sums of 0, 1.5, 3 and 4.5, and the fifth is dropped at 6.
    const photos = this.summary.value().newestPhotos.filter(photo => {
      const isFitting = width < ratio.min;
      const size = sizeOfPhoto(photo);
      // An unknown size counts as 0. Without `|| 1`, 0 / 0 would give NaN, and every later photo
      // would fail the comparison.
      width += size.width / (size.height || 1);
      return isFitting;
    });
    // Undefined also stands for an empty list. The template therefore checks the summary itself
    // before it shows the empty content, so an unmeasured host doesn't look like an empty gallery.
    return photos.length ? { ratio, photos } : undefined;
  });
  protected readonly newPhotosCountDisplay = computed(() =>
    toCountText(this.summary.hasValue() ? this.summary.value().newPhotosCount : 0),
  );

  /** Pressing "Try again" must not follow the link around the preview. */
  protected keepPage(event: Event): void {
    // Both calls are needed: a surrounding `routerLink` navigates in its own click listener, which
    // stopping the propagation prevents, and the browser would still follow the `href` without
    // `preventDefault`.
    event.preventDefault();
    event.stopPropagation();
  }
}

/**
 * From 100 on the text is the fixed `99+`. For 0 or less it is empty, which makes the template
 * leave out the badge.
 */
function toCountText(count: number): string {
  if (count > 99) return '99+';
  return count > 0 ? `+${formatCount(count)}` : '';
}
