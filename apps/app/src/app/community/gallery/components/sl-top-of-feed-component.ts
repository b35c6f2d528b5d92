/*
 * Puts the tile for adding photos and a link with the preview side by side in a card that exists
 * only while the gallery module is enabled. One template variable holds the permission and decides
 * both whether the tile appears and which text is projected into the preview for an empty gallery.
 * Neither child gets a place or a group hash, so both work with their defaults for the whole
 * Sorla. The tile is a sibling of the preview link, not its child, because each is a link with a
 * target of its own.
 */
import { Component } from '@angular/core';
import { RouterLink } from '@angular/router';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { HasPermissionPipe } from '#app/session/has-permission-pipe.ts';
import { SlModuleEnabledDirective } from '#app/session/module-enabled/sl-module-enabled-directive.ts';
import { GalleryMessages } from '../gallery-messages.ts';
import { SlPhotoGalleryAddPhotoComponent } from './sl-photo-gallery-add-photo-component.ts';
import {
  SlPhotoGalleryPreviewComponent,
  SlPhotoGalleryPreviewEmptyDirective,
} from './sl-photo-gallery-preview-component.ts';

/** The newest photos above the feed, if the gallery is switched on. */
@Component({
  selector: 'sl-top-of-feed',
  imports: [
    HasPermissionPipe,
    RouterLink,
    SlIconComponent,
    SlModuleEnabledDirective,
    SlPhotoGalleryAddPhotoComponent,
    SlPhotoGalleryPreviewComponent,
    SlPhotoGalleryPreviewEmptyDirective,
  ],
  template: `
    <div *slModuleEnabled="module" class="row">
      @let canAdd = 'GALLERY_ADD_PHOTO' | hasPermission;
      @if (canAdd) {
        <sl-photo-gallery-add-photo />
      }
      <a routerLink="/gallery">
        <span class="visually-hidden">{{ messages.PREVIEW }}</span>
        <sl-photo-gallery-preview>
          <sl-photo-gallery-preview-empty>
            @if (canAdd) {
              <strong>{{ messages.NO_IMAGES_YET }}</strong>
              <span><sl-icon iconName="sl-arrow-left-alt" /> {{ messages.ADD_FIRST }}</span>
            } @else {
              <strong>{{ messages.NO_IMAGES }}</strong>
            }
          </sl-photo-gallery-preview-empty>
        </sl-photo-gallery-preview>
      </a>
    </div>
  `,
  styles: `
    .row {
      display: flex;
      gap: 0.5rem;
      padding: 0.75rem;
      border: 1px solid var(--sl-border);
      border-radius: var(--sl-radius-large);
      background: var(--sl-bg-card);
    }
    a {
      position: relative;
      flex: 1;
      min-width: 0;
      color: inherit;
      text-decoration: none;
    }
    sl-photo-gallery-preview-empty {
      display: grid;
      align-content: center;
      min-height: 63px;
      font: var(--sl-type-body-sm);
    }
  `,
})
export class SlTopOfFeedComponent {
  /**
   * `ADD_FIRST` refers to the icon on the left, so that text holds only while the tile comes
   * before the preview in the row.
   */
  protected readonly messages = GalleryMessages;
  protected readonly module = ModuleToggleKey.PHOTO_GALLERY_ENABLED;
}
