/*
 * Renders a list of files from any `ListSource` and lets the user download, open or delete them.
 * Downloads and their states belong to `FileDownloader`; the component finds the state of a file
 * through a key derived from its details. Deleting is only announced through `deleteFile`, so the
 * owner of the list has to carry it out.
 */
import { DatePipe } from '@angular/common';
import { Component, booleanAttribute, inject, input, output } from '@angular/core';
import type { FileDetails } from '#generated/group_manager';
import { AppRuntimeService } from '#platform/device';
import { toAssetUrl } from '#ui/asset';
import { SlBtnComponent } from '#ui/button';
import { SlFileExtensionBoxComponent } from '#ui/file-extension-box';
import { type ListSource, SlStreamItemDirective, SlVirtualFeedComponent } from '#ui/list';
import { FileDownloader, FileListStatus } from '#app/shared/file-upload';
import { FilesMessages } from '../files-messages.ts';
import { FileListStyle } from './file-list-style.ts';

/** Shows files, each with its download. */
@Component({
  selector: 'sl-file-list',
  imports: [
    DatePipe,
    SlBtnComponent,
    SlFileExtensionBoxComponent,
    SlStreamItemDirective,
    SlVirtualFeedComponent,
  ],
  templateUrl: './sl-file-list-component.html',
  styleUrl: './sl-file-list-component.css',
  host: { '[class.cards]': 'listStyle() === FileListStyle.CARDS' },
})
export class SlFileListComponent {
  private readonly downloader = inject(FileDownloader);
  private readonly runtime = inject(AppRuntimeService);

  readonly files = input.required<ListSource<FileDetails>>();
  readonly listStyle = input<FileListStyle>(FileListStyle.LIST);
  readonly enableDelete = input(false, { transform: booleanAttribute });

  readonly deleteFile = output<FileDetails>();

  protected readonly FileListStyle = FileListStyle;
  protected readonly messages = FilesMessages;
  protected readonly isDownloading = FileListStatus.isDownloading;

  protected statusOf(file: FileDetails) {
    // `open` builds its key with the same function. The two must stay in step, or a finished
    // download would be looked up under another key than its status.
    return this.downloader.statusOf(FileListStatus.getStatusKey(file));
  }

  /** For the browser's own menu. The phone shell would leave the application. */
  protected getHrefValue(file: FileDetails): string | null {
    if (this.runtime.isNativeApp()) return null;
    // A file without its own `url` is stored as an asset, so its address comes from `filePath`.
    // With a `url`, only http and https addresses become a link; others give null.
    if (!file.url) return toAssetUrl(file.filePath);
    return isWebLink(file) ? file.url : null;
  }

  protected download(event: Event, file: FileDetails): void {
    // The link has an address of its own, so without this the browser would follow it in addition
    // to the download started below.
    event.preventDefault();
    event.stopPropagation();
    if (!file.url || isWebLink(file)) void this.downloader.downloadFromFileDetails(file);
  }

  protected open(file: FileDetails): void {
    this.downloader.openDownload(FileListStatus.getStatusKey(file));
  }

  protected abort(): void {
    this.downloader.abortDownloads();
  }
}

/** The backend may hold addresses that no form has checked. */
const isWebLink = ({ url }: FileDetails): boolean => /^https?:\/\//i.test(url);
