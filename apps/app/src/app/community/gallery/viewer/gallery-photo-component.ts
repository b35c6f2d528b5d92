/*
 * Loads one photo by its uuid and shows it in the lightbox. The photo takes the path from the
 * route input through the resource into a sequence with one entry, so the lightbox gets the same
 * kind of source as it does for a whole gallery. Until the resource has a value, and also when
 * loading fails, a small overlay with the load status takes the lightbox's place. Closing the
 * lightbox closes the surrounding overlay.
 */
import { Component, inject, input, resource } from '@angular/core';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { ModalOverlayActionType } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayRef } from '#ui/overlay/modal-overlay-ref.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { GalleryViewerMessages } from '../gallery-messages.ts';
import { GalleryService } from '../gallery-service.ts';
import { createSinglePhoto } from './photo-sequence.ts';
import { SlGalleryLightboxComponent } from './sl-gallery-lightbox-component.ts';

/** A single photo in an overlay, for example for a moderator who opens a reported one. */
@Component({
  selector: 'sl-gallery-photo-overlay',
  imports: [SlGalleryLightboxComponent, SlLoadStatusComponent, SlOverlayPrimaryComponent],
  template: `
    @if (photo.hasValue()) {
      <sl-gallery-lightbox class="scheme-dark" [source]="source" [total]="1" (closed)="close()" />
    } @else {
      <sl-overlay-primary size="small" [overlayTitle]="messages.TITLE">
        <sl-load-status [source]="photo" [failed]="messages.LOAD_FAILED" />
      </sl-overlay-primary>
    }
  `,
  styles: `
    sl-gallery-lightbox {
      position: fixed;
      inset: 0;
      height: auto;
    }
  `,
})
export default class GalleryPhotoComponent {
  private readonly gallery = inject(GalleryService);
  private readonly overlay = inject(ModalOverlayRef);

  /** Set by the route. */
  readonly uuid = input.required<string>();

  protected readonly messages = GalleryViewerMessages;
  /**
   * Passing the input signal itself as `params` makes a changed uuid start a new load.
   */
  protected readonly photo = resource({
    params: this.uuid,
    loader: ({ params }) => this.gallery.getPhoto(params),
  });
  /**
   * The callback is evaluated inside a computed signal, so the sequence is empty at first and
   * gains its photo when the load ends. `hasValue()` comes first because reading `value()` of a
   * failed resource throws.
   */
  protected readonly source = createSinglePhoto(() =>
    this.photo.hasValue() ? this.photo.value() : undefined,
  );

  protected close(): void {
    this.overlay.close(ModalOverlayActionType.CLOSE);
  }
}
