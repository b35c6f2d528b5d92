/*
 * Renders files in a virtual feed, each with a link, its author if known and the upload time. It
 * changes nothing itself: the delete button only emits the file, and the parent decides what
 * happens to it.
 */
import { Component, booleanAttribute, input, output } from '@angular/core';
import { format } from 'date-fns';
import type { FileDetails } from '#generated/group_manager';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import type { ListSource } from '#ui/list/list-source.ts';
import { SlStreamItemDirective } from '#ui/list/sl-stream-item-directive.ts';
import { SlVirtualFeedComponent } from '#ui/list/sl-virtual-feed-component.ts';
import { SlFileLinkComponent } from '#app/shared/file-upload/sl-file-link-component.ts';
import { FilesMessages } from '../files-messages.ts';
import { FileListStyle } from '../file-list-style.ts';

/** A list of files that can be downloaded. */
@Component({
  selector: 'sl-file-list',
  imports: [SlBtnComponent, SlFileLinkComponent, SlStreamItemDirective, SlVirtualFeedComponent],
  template: `
    <sl-virtual-feed [source]="files()">
      <ng-template [slStreamItem]="files()" let-file>
        <div class="file">
          <sl-file-link [file]="file">
            @if (file.authorPersonView; as author) {
              {{ author.displayName }} ·
            }
            {{ uploadedOn(file) }}
          </sl-file-link>
          @if (enableDelete()) {
            <sl-btn variant="icon-secondary" icon="trash-o" (pressed)="deleteFile.emit(file)">{{
              messages.DELETE_FILE(file.name)
            }}</sl-btn>
          }
        </div>
      </ng-template>
    </sl-virtual-feed>
  `,
  styles: `
    :host {
      --feed-item-margin-vert: 0;
      display: block;
    }
    :host(.cards) {
      --feed-item-margin-vert: 0.375rem;
    }
    .file {
      display: flex;
      align-items: center;
      gap: 0.25rem;
      padding-right: 0.5rem;
      border-bottom: 1px solid var(--sl-border);
      text-wrap: balance;
    }
    :host(.cards) .file {
      border: 1px solid var(--sl-border);
      border-radius: var(--sl-radius-large);
      background: var(--sl-bg-card);
    }
  `,
  host: { '[class.cards]': 'listStyle() === FileListStyle.CARDS' },
})
export class SlFileListComponent {
  /**
   * The template gives this source to both the feed and the item directive, and the two bindings
   * must stay the same.
   */
  readonly files = input.required<ListSource<FileDetails>>();
  /**
   * CARDS puts the class `cards` on the host, which gives each file its own border, background and
   * spacing. Otherwise the files are separated by a line.
   */
  readonly listStyle = input<FileListStyle>(FileListStyle.LIST);
  /**
   * Thanks to the transform, the bare attribute counts as true.
   */
  readonly enableDelete = input(false, { transform: booleanAttribute });

  /**
   * Emits on the press, before any confirmation, so a listener has to ask the user itself.
   */
  readonly deleteFile = output<FileDetails>();

  /**
   * Host bindings and templates can reach only members of the class, so the imported enum is
   * repeated as a field.
   */
  protected readonly FileListStyle = FileListStyle;
  protected readonly messages = FilesMessages;

  /**
   * `format` needs a number of milliseconds, hence the conversion. The result is in the local time
   * zone with a lowercase day period, so a file uploaded at 15:07 local time ends in "3:07 pm".
   */
  protected uploadedOn({ timestamp }: FileDetails): string {
    return FilesMessages.UPLOADED(format(Number(timestamp), 'MMMM d, y h:mm aaa'));
  }
}
