/*
 * Shows a preview of a group's photos that links to the full gallery, next to a button for adding
 * photos. Two rights, both asked from the facade for the current group, decide what appears, and
 * each part depends on its own right. The right to add also selects the text of an empty preview,
 * which either invites the user to add the first photo or only states that there are none. With
 * neither right, the whole card is hidden, heading included.
 */
import { Component, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import type { GroupRecord } from '#domain/group/group-record.ts';
import { SlPhotoGalleryAddPhotoComponent } from '#app/community/gallery/components/sl-photo-gallery-add-photo-component.ts';
import {
  SlPhotoGalleryPreviewComponent,
  SlPhotoGalleryPreviewEmptyDirective,
} from '#app/community/gallery/components/sl-photo-gallery-preview-component.ts';
import { GroupsFacade } from '#app/shared/group-data/groups-facade.ts';
import { GroupPageMessages } from '../groups-messages.ts';

/** The group's newest photos, with a button for adding more. */
@Component({
  selector: 'sl-group-gallery',
  imports: [
    RouterLink,
    SlPhotoGalleryAddPhotoComponent,
    SlPhotoGalleryPreviewComponent,
    SlPhotoGalleryPreviewEmptyDirective,
  ],
  template: `
    <h2>{{ messages.GALLERY }}</h2>
    <div>
      @if (canAddPhotos()) {
        <sl-photo-gallery-add-photo [place]="['group', group().hash]" />
      }
      @if (canSeePhotos()) {
        <a
          [routerLink]="['/home', 'gallery', 'group', group().hash]"
          [attr.aria-label]="messages.OPEN_GALLERY"
        >
          <sl-photo-gallery-preview [groupHash]="group().hash">
            <sl-photo-gallery-preview-empty>
              @if (canAddPhotos()) {
                <strong>{{ messages.NO_IMAGES_YET(group().name) }}</strong>
                <span>{{ messages.ADD_FIRST }}</span>
              } @else {
                <strong>{{ messages.NO_IMAGES(group().name) }}</strong>
              }
            </sl-photo-gallery-preview-empty>
          </sl-photo-gallery-preview>
        </a>
      }
    </div>
  `,
  styles: `
    :host {
      display: grid;
      gap: 0.75rem;
      padding: 1rem;
      border: 1px solid var(--sl-border);
      border-radius: var(--sl-radius-large);
      background: var(--sl-bg-card);
    }
    :host([hidden]) {
      display: none;
    }
    h2 {
      margin: 0;
      font: var(--sl-type-header-xs);
    }
    div {
      display: flex;
      gap: 0.375rem;
    }
    a {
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
      overflow-wrap: anywhere;
    }
  `,
  host: { '[hidden]': '!canAddPhotos() && !canSeePhotos()' },
})
export class GroupGalleryComponent {
  private readonly groups = inject(GroupsFacade);

  readonly group = input.required<GroupRecord>();

  protected readonly messages = GroupPageMessages;
  /**
   * Doesn't depend on the right to see photos: with this right alone, the button appears without
   * the preview.
   */
  protected readonly canAddPhotos = computed(() => this.groups.may('addPhotos', this.group()));
  /**
   * If this and `canAddPhotos` are both false, the host binding sets `hidden`. The
   * `:host([hidden])` style is needed for that, because the `display: grid` of the host would
   * otherwise override the browser's own style for hidden elements.
   */
  protected readonly canSeePhotos = computed(() => this.groups.may('seePhotos', this.group()));
}
