/*
 * Draws a file or link as one row: the link with its kind, author and time, the group it was
 * uploaded to, and the card menu. The view arrives through the base class, and two computed values
 * prepare it for the template. `time` gives the date as text, and `file` gathers just the fields
 * that the file link needs. A view with a `url` is labelled as a link, any other as a file.
 */
import { Component, computed } from '@angular/core';
import { format } from 'date-fns';
import type { ShortFileCardView } from '#generated/content_view';
import { getImagePath } from '#ui/asset/image-url.ts';
import { SlFileLinkComponent } from '#app/shared/file-upload/sl-file-link-component.ts';
import { ContentCardsMessages } from '../content-cards-messages.ts';
import { SlCardMenuComponent } from '../parts/sl-card-menu-component.ts';
import { SlPostedInComponent } from '../parts/sl-posted-in-component.ts';
import { ShortCardBase } from '../components/short-card-base.ts';

/** A shared file or web link. It is used both as a card and as a mini card. */
@Component({
  selector: 'sl-file-mini-card',
  imports: [SlCardMenuComponent, SlFileLinkComponent, SlPostedInComponent],
  template: `
    <div>
      <sl-file-link [file]="file()">
        {{ content().url ? messages.LINK : messages.FILE
        }}{{ messages.SHARED_BY(content().authorPersonView?.displayName ?? '') }}
        @if (time()) {
          <br />{{ time() }}
        }
      </sl-file-link>
      <sl-posted-in [groupHash]="content().ownerGroupHash" [label]="messages.UPLOADED_TO" />
    </div>
    <sl-card-menu [context]="context()" [contentHash]="content().contentHash" />
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      padding-right: 1rem;
      border-radius: var(--sl-radius-large);
      background: var(--sl-bg-card);
      box-shadow: inset 0 0 0 1px var(--sl-border);
    }
    div {
      flex: 1;
      min-width: 0;
    }
    sl-posted-in {
      padding: 0 0.875rem 0.75rem;
    }
  `,
})
export class SlFileMiniCardComponent extends ShortCardBase<ShortFileCardView> {
  protected readonly messages = ContentCardsMessages;
  /**
   * The timestamp is converted because date-fns takes a number of milliseconds, not a bigint. A
   * missing or zero timestamp gives an empty text, which also drops the line break in the
   * template. The hour comes out like "4:05 pm", in the time zone of the device.
   */
  protected readonly time = computed(() => {
    const { timestamp } = this.content();
    return timestamp ? format(Number(timestamp), "EEEE, MMM d, y 'at' h:mm aaa") : '';
  });
  /** Pictures are downloaded in a size for screens. */
  protected readonly file = computed(() => {
    // If a path is found for the image, it takes the place of `filePath`. Files without a picture
    // fall back to their own path.
    const { name, fileExtension, filePath, url, image, mimeType } = this.content();
    const picture = getImagePath(image, ['longcardbanner', 'cardbanner']);
    return { name, fileExtension, url, mimeType, filePath: picture || filePath };
  });
}
