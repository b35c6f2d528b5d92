/*
 * Renders a small dashed square holding an icon link with a visually hidden label. Pressing it
 * opens the form for adding photos in the overlay outlet, while the page beneath and its query
 * parameters stay as they are.
 */
import { Component, computed, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';
import { GalleryMessages } from '../gallery-messages.ts';

/** The tile that opens the form for adding photos. */
@Component({
  selector: 'sl-photo-gallery-add-photo',
  imports: [RouterLink, SlIconComponent],
  template: `
    <a data-hint queryParamsHandling="preserve" [routerLink]="link()">
      <sl-icon iconName="sl-add-photo" />
      <span class="visually-hidden">{{ messages.ADD }}</span>
    </a>
  `,
  styles: `
    a {
      --sl-icon-size: 1.5rem;
      display: grid;
      place-items: center;
      box-sizing: border-box;
      width: 63px;
      height: 63px;
      border: 1px dashed var(--sl-border-control);
      border-radius: var(--sl-radius-medium);
      color: var(--sl-primary);
    }
    a:hover {
      background: var(--sl-bg-hover);
    }
  `,
})
export class SlPhotoGalleryAddPhotoComponent {
  /** The path of the gallery, such as `['group', groupHash]`. Empty for the Sorla. */
  readonly place = input<readonly string[]>([]);

  protected readonly messages = GalleryMessages;
  /**
   * Only the overlay outlet is named, so the page in the primary outlet is kept. A place of
   * `['group', 'abc']` leads to `gallery/add/group/abc`, and the empty default to `gallery/add`.
   */
  protected readonly link = computed(() => [
    '/',
    { outlets: { [OverlayOutlet.OVERLAY]: ['gallery', 'add', ...this.place()] } },
  ]);
}
