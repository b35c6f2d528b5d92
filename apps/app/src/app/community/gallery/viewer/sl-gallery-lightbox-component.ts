/*
 * Shows the current photo of a sequence between its neighbours, with tags and the actions that the
 * person may use. The sequence owns the position: arrow keys call its `step`, and the computed
 * views and options follow its signals. Actions go through `injectPhotoActions` and tags through
 * `PhotoTagsService`, while this class decides after which of them the viewer closes. It never
 * removes itself, but emits `closed` and leaves the rest to its parent.
 */
import { DatePipe } from '@angular/common';
import { Component, DOCUMENT, DestroyRef, computed, inject, input, output } from '@angular/core';
import { Permission } from '#domain/role/permission.ts';
import type { GalleryItem } from '#generated/gallery';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { getImagePath, getImageUrls } from '#ui/asset/image-url.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { SafeHtmlDirective } from '#ui/html/safe-html-directive.ts';
import { stripHtml } from '#ui/html/sanitize-html.ts';
import { SlImageComponent } from '#ui/image/sl-image-component.ts';
import { SlPinchZoomDirective } from '#ui/pinch-zoom/sl-pinch-zoom-directive.ts';
import { SlSpinnerComponent } from '#ui/spinner/sl-spinner-component.ts';
import { ContentReportService } from '#app/community/content/content-report-service.ts';
import { AnalyticsService } from '#app/core/analytics/analytics-service.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { FileDownloader } from '#app/shared/file-upload/file-downloader.ts';
import { GalleryMessages, GalleryViewerMessages } from '../gallery-messages.ts';
import { injectPhotoActions } from './inject-photo-actions.ts';
import { PhotoPanDirective } from './photo-pan-directive.ts';
import type { PhotoSequence } from './photo-sequence.ts';
import { type PhotoTag, PhotoTagsService, fitTags, tagBudget } from './photo-tags-service.ts';

const SIZES = ['blurloading1', 'longcardbanner'];

/** Shows photos in full screen, one at a time, with their actions. */
@Component({
  selector: 'sl-gallery-lightbox',
  imports: [
    DatePipe,
    PhotoPanDirective,
    SafeHtmlDirective,
    SlBtnComponent,
    SlImageComponent,
    SlPinchZoomDirective,
    SlSpinnerComponent,
  ],
  templateUrl: './sl-gallery-lightbox-component.html',
  styleUrl: './sl-gallery-lightbox-component.css',
  host: {
    '(document:keydown.arrowLeft)': 'source().step(-1)',
    '(document:keydown.arrowRight)': 'source().step(1)',
  },
})
export class SlGalleryLightboxComponent {
  private readonly alerts = inject(SystemAlertSnackBarService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly downloader = inject(FileDownloader);
  private readonly tagNames = inject(PhotoTagsService);
  /**
   * `defaultView` is null for a document without a window, so this component relies on running in
   * a browser.
   */
  private readonly window = inject(DOCUMENT).defaultView!;
  protected readonly actions = injectPhotoActions();

  readonly source = input.required<PhotoSequence>();
  /** The number of all photos, including those that haven't loaded yet. */
  readonly total = input.required<number>();

  /**
   * Emits when the viewer should close, because of its button, or because an action has removed the
   * photo or opened another page.
   */
  readonly closed = output();

  protected readonly messages = GalleryViewerMessages;
  /**
   * Holds up to three entries, as the sequence's window does. Reading the tag names here makes
   * them a dependency, so tags that were hidden for want of a name appear when it arrives.
   */
  protected readonly views = computed(() => {
    const current = this.source().current();
    return this.source()
      .window()
      .map(({ photo, index }) => {
        const budget = tagBudget(photo, this.window.innerWidth);
        const { visible, hidden } = fitTags(this.tagNames.tagsOf(photo), budget);
        const isEvent = ({ tag }: PhotoTag) => tag.case === 'contentTag';
        // The place is relative to the current photo: with the current index 4, the photos 3, 4
        // and 5 are moved by -100%, 0% and 100%. A step therefore changes the offsets of the
        // photos that stay in the window. Without a current photo the difference is 0 and no entry
        // is active. Lines without tags are filtered out, so that no label stands alone.
        return {
          photo,
          place: `translateX(${100 * (index - (current?.index ?? index))}%)`,
          isActive: index === current?.index,
          srcs: getImageUrls(photo.imageInfo, SIZES),
          alt: GalleryMessages.OPEN_PHOTO(stripHtml(photo.description), photo.authorDisplayName),
          time: Number(photo.timestamp),
          hidden,
          lines: [
            {
              label: this.messages.EVENTS(visible.filter(isEvent).length),
              tags: visible.filter(isEvent),
            },
            { label: this.messages.WITH, tags: visible.filter(tag => !isEvent(tag)) },
          ].filter(({ tags }) => tags.length),
        };
      });
  });
  /**
   * Undefined while the sequence has no current photo, for example when it waits for the next ones
   * to load.
   */
  protected readonly options = computed(() => {
    const current = this.source().current();
    return current && this.actions.optionsFor(current.photo);
  });

  /**
   * Runs once for each opened viewer, not for each photo. Reports are fetched just for people who
   * may manage them, because `optionsFor` offers `resolve` to nobody else. The inner `inject` is
   * evaluated while the constructor still runs, as an injection context requires, and not when the
   * promise rejects.
   */
  constructor() {
    inject(AnalyticsService).sendViewGalleryPost();
    if (inject(PermissionsService).hasPermission(Permission.CONTENT_REPORTS_MANAGE)) {
      inject(ContentReportService).retrieveReportedUgc().catch(inject(FailureService).report);
    }
  }

  protected canOpen(tag: PhotoTag): boolean {
    return this.tagNames.canOpen(tag);
  }

  protected async openTag(tag: PhotoTag): Promise<void> {
    await this.tagNames.open(tag);
    this.close();
  }

  protected delete(photo: GalleryItem): void {
    // Read before the deletion, because the total may have changed when the callback runs. With
    // two photos it could then be 1, and the viewer would close although a photo is left. With
    // more than one photo it stays open, and the sequence moves on.
    const isAlone = this.total() <= 1;
    void this.actions.delete(photo, () => {
      if (isAlone) this.close();
    });
  }

  protected async publish(photo: GalleryItem): Promise<void> {
    // If the photo wasn't published, the viewer stays open.
    if (await this.actions.publish(photo)) this.close();
  }

  protected async report(photo: GalleryItem): Promise<void> {
    await this.actions.report(photo);
    this.close();
  }

  protected async download(
    event: Event,
    { imageInfo, galleryPhotoUuid }: GalleryItem,
  ): Promise<void> {
    // Keeps the browser from handling the event itself, since the downloader fetches the file.
    event.preventDefault();
    const path = getImagePath(imageInfo);
    // The key is the uuid with the extension from the end of the path: a path ending in
    // `photo.jpg` gives the uuid followed by `.jpg`, and one without an extension the uuid alone.
    // The same key finds the status of this download below.
    const key = galleryPhotoUuid + (/\.\w+$/.exec(path)?.[0] ?? '');
    await this.downloader.downloadFromUrl(path, key);
    if (this.downloader.statusOf(key)?.error) this.alerts.error(this.messages.DOWNLOAD_FAILED);
  }

  /**
   * The user may have closed the viewer during the call, and another page may have replaced it.
   * Closing it before the navigation would cancel that.
   */
  private close(): void {
    // An Angular output throws when it emits after its component has been destroyed.
    if (!this.destroyRef.destroyed) this.closed.emit();
  }
}
