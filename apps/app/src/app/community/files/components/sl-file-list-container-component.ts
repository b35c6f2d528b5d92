/*
 * Puts the add buttons, load status and empty state around a file list, and connects it to
 * uploading and deleting. Picked files aren't uploaded here: they are left with FileUploadManager,
 * and a navigation opens the overlay that collects them. The `groupHash` of the file list decides
 * whether that concerns a group or the Sorla. The empty state waits until the list is exhausted
 * without entries, so it doesn't flash up during loading.
 */
import { Component, booleanAttribute, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import type { FileDetails } from '#generated/group_manager';
import { injectAskToDelete } from '#ui/dialog/inject-ask-to-delete.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { FileInputDisplayType } from '#ui/file-input/file-input-options.ts';
import { SlFileInputComponent } from '#ui/file-input/sl-file-input-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { FileUploadManager } from '#app/shared/file-upload/file-upload-manager.ts';
import type { SharedFileList } from '../create-file-list.ts';
import { FilesMessages } from '../files-messages.ts';
import { pendingFilesKey } from '../pending-files-key.ts';
import { FileListStyle } from '../file-list-style.ts';
import { SlFileListComponent } from './sl-file-list-component.ts';

/**
 * The files of the Sorla or of a group. Users with the permission can add and delete files. A heading
 * stands inside the element, beside the buttons.
 */
@Component({
  selector: 'sl-file-list-container',
  imports: [
    SlBtnComponent,
    SlEmptyStateComponent,
    SlFileInputComponent,
    SlFileListComponent,
    SlLoadStatusComponent,
  ],
  template: `
    <div class="head">
      <ng-content />
      @if (enableFileManagement() || enableCreateURL()) {
        <div class="add">
          @if (enableFileManagement()) {
            <sl-file-input
              multiple
              [displayStyle]="inputStyle"
              [customTitleText]="messages.ADD"
              (valueChange)="upload($event)"
            />
          }
          @if (enableCreateURL()) {
            <sl-btn variant="outlined" icon="open_in_new" (pressed)="openOverlay('url~upload')">{{
              messages.ADD_URL
            }}</sl-btn>
          }
        </div>
      }
    </div>
    <sl-load-status [source]="files()" [failed]="messages.LOAD_FAILED" />
    <sl-file-list
      [files]="files()"
      [listStyle]="listStyle()"
      [enableDelete]="enableFileManagement()"
      (deleteFile)="askToDelete($event)"
    />
    @if (files().frontExhausted() && !files().entries().length) {
      <sl-empty-state
        [title]="messages.EMPTY"
        [subtitle]="enableFileManagement() ? messages.EMPTY_HINT : ''"
      />
    }
  `,
  styles: `
    :host {
      display: block;
    }
    .head,
    .add {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: 0.5rem;
    }
    /* Beside the heading, which has the same margin below. */
    .add {
      align-self: end;
      margin: 0 0 0.75rem auto;
    }
  `,
})
export class SlFileListContainerComponent {
  private readonly ask = injectAskToDelete();
  private readonly router = inject(Router);
  /**
   * Carries picked files over to the upload overlay, because a route can't hold File objects.
   */
  private readonly uploads = inject(FileUploadManager);

  /** Create it with `createFileList`. */
  readonly files = input.required<SharedFileList>();
  /**
   * Passed on unchanged to the inner list.
   */
  readonly listStyle = input<FileListStyle>(FileListStyle.LIST);
  /** Shows the buttons for adding and deleting files. */
  readonly enableFileManagement = input(false, { transform: booleanAttribute });
  /** Shows the button for adding a web link, which only groups support. */
  readonly enableCreateURL = input(false, { transform: booleanAttribute });

  protected readonly messages = FilesMessages;
  protected readonly inputStyle = FileInputDisplayType.BUTTON;

  /**
   * The files must be stored before the navigation, since the overlay takes them when it is
   * initialized and closes with an error if it finds none.
   */
  protected upload(files: readonly File[]): void {
    // The overlay builds its key from its own `groupHash` with the same function. If the two
    // hashes differed, it wouldn't find the files.
    this.uploads.addPendingFiles(pendingFilesKey(this.files().groupHash), files);
    void this.openOverlay('file~upload');
  }

  /**
   * Handles the delete event of the inner list, which emits without asking.
   */
  protected async askToDelete(file: FileDetails): Promise<void> {
    const { DELETE, DELETE_QUESTION } = this.messages;
    // Nothing is removed unless the user confirms. The removal goes through the file list itself,
    // which is also the source of the displayed entries.
    if (await this.ask(DELETE_QUESTION(file.name), DELETE)) await this.files().remove(file);
  }

  /**
   * For the group "abc", the page "file~upload" gives the path groups, file~upload, abc. Without a
   * group hash the path is files~upload whatever the page, so "url~upload" makes sense only for a
   * group.
   */
  protected openOverlay(page: 'file~upload' | 'url~upload'): Promise<boolean> {
    const { groupHash } = this.files();
    const path = groupHash ? ['groups', page, groupHash] : ['files~upload'];
    // Only the overlay outlet is named, so the page below stays as it is. The query parameters
    // would be dropped by default, which could change that page, so they are preserved.
    return this.router.navigate(['/', { outlets: { [OverlayOutlet.OVERLAY]: path } }], {
      queryParamsHandling: 'preserve',
    });
  }
}
