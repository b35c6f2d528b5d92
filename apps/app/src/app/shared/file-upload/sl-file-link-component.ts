import { Component, computed, inject, input } from '@angular/core';
import { WEB_ADDRESS } from '#domain/sorla-directory/web-address.ts';
import { ensureUrlScheme } from '#domain/url/ensure-url-scheme.ts';
import { AppRuntimeService } from '#platform/device/app-runtime-service.ts';
import { toAssetUrl } from '#ui/asset/asset-url.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlFileExtensionBoxComponent } from '#ui/file-extension-box/sl-file-extension-box-component.ts';
import { FileDownloader, type LinkedFile } from './file-downloader.ts';
import { FileLinkMessages } from './file-link-messages.ts';
import { FileListStatus } from './file-list-status.ts';

/**
 * A file or a web link. A press downloads or opens it, and the download's progress appears beside
 * it.
 */
@Component({
  selector: 'sl-file-link',
  imports: [SlBtnComponent, SlFileExtensionBoxComponent],
  templateUrl: './sl-file-link-component.html',
  styleUrl: './sl-file-link-component.css',
  // On a card, a press on the link must not open the card's content.
  host: { class: 'sl-cancel-content-link' },
})
export class SlFileLinkComponent {
  private readonly downloader = inject(FileDownloader);
  private readonly runtime = inject(AppRuntimeService);

  readonly file = input.required<LinkedFile>();

  protected readonly messages = FileLinkMessages;
  protected readonly status = computed(() => this.downloader.statusOf(this.key()));
  protected readonly isDownloading = computed(() => {
    const status = this.status();
    return !!status && FileListStatus.isDownloading(status);
  });
  /**
   * The URL for the browser's own menu. In the phone shell, following it would leave the
   * application.
   */
  protected readonly href = computed(() => {
    const { url, filePath } = this.file();
    if (this.runtime.isNativeApp()) return null;
    return url ? this.webLink() : toAssetUrl(filePath) || null;
  });
  private readonly key = computed(() => FileListStatus.getStatusKey(this.file()));
  /** The backend may contain addresses that no form has validated. */
  private readonly webLink = computed(() => {
    const { url } = this.file();
    return /^https?:\/\//i.test(url) || WEB_ADDRESS.test(url) ? ensureUrlScheme(url) : null;
  });

  protected download(event: Event): void {
    event.preventDefault();
    event.stopPropagation();
    if (this.file().url && !this.webLink()) return;
    void this.downloader.downloadFromFileDetails(this.file());
  }

  protected open(): void {
    this.downloader.openDownload(this.key());
  }

  protected abort(): void {
    this.downloader.abortDownloads();
  }
}
