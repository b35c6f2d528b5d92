/*
 * Shows the pictures that the report service holds in a carousel, and below it the findings for
 * the active one. The carousel writes its position to `activeImageIndex`, and `tags` follows that
 * signal. The paragraph is a live region, so screen readers announce the new findings after a
 * change of picture.
 */
import { Component, afterNextRender, computed, inject, signal } from '@angular/core';
import { ModalOverlayActionType } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayRef } from '#ui/overlay/modal-overlay-ref.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { SlPictureCarouselComponent } from '#ui/picture-carousel/sl-picture-carousel-component.ts';
import { ContentReportService } from '#app/community/content/content-report-service.ts';
import { ContentCardsMessages } from '../content-cards-messages.ts';

/** The pictures of a moderation case, each with its findings. */
@Component({
  selector: 'sl-image-list',
  imports: [SlOverlayPrimaryComponent, SlPictureCarouselComponent],
  template: `
    <sl-overlay-primary [overlayTitle]="messages.PICTURES">
      @if (images.length) {
        <sl-picture-carousel [pictures]="images" [(activeIndex)]="activeImageIndex" />
        <p aria-live="polite">{{ tags() ?? messages.NO_TAGS }}</p>
      }
    </sl-overlay-primary>
  `,
  styles: `
    p {
      margin-top: 1rem;
      text-align: center;
    }
  `,
})
export default class ImageListComponent {
  private readonly reports = inject(ContentReportService);

  protected readonly messages = ContentCardsMessages;
  /**
   * The list is taken once, when the overlay is created. It isn't a signal, so a list assigned to
   * the service later doesn't show up here.
   */
  protected readonly images = this.reports.contentImageList;
  protected readonly activeImageIndex = signal(0);
  /**
   * Findings are looked up by the path of the `raw` size. An index without a picture, or a picture
   * without that size, gives undefined, and the template then shows the text for no findings.
   */
  protected readonly tags = computed(() => {
    const path = this.images[this.activeImageIndex()]?.size['raw']?.path;
    return path && this.reports.getTagsForImageByFilePath(path);
  });

  constructor() {
    // The list exists only in memory, so close the overlay after a reload.
    const overlay = inject(ModalOverlayRef);
    // Closing waits for the next render, so that the overlay isn't closed while its content is
    // still being created.
    if (!this.images.length) afterNextRender(() => overlay.close(ModalOverlayActionType.CLOSE));
  }
}
