/*
 * Shows the Sorla's files as cards in the shared file list container, with the heading placed
 * inside it. The component itself just connects that list to SorlaService, and a permission
 * decides whether files can be managed.
 */
import { Component, inject } from '@angular/core';
import { SlPageHeadingComponent } from '#app/community/content/components/sl-page-heading-component.ts';
import { createFileList } from '#app/community/files/create-file-list.ts';
import { FileListStyle } from '#app/community/files/file-list-style.ts';
import { SlFileListContainerComponent } from '#app/community/files/components/sl-file-list-container-component.ts';
import { HasPermissionPipe } from '#app/session/has-permission-pipe.ts';
import { SorlaService } from '#app/shared/sorla/sorla-service.ts';
import { HomeConstants } from './home-constants.ts';

/** The tab with the Sorla's files. */
@Component({
  selector: 'sl-home-files',
  imports: [HasPermissionPipe, SlFileListContainerComponent, SlPageHeadingComponent],
  template: `
    <sl-file-list-container
      class="column"
      [files]="files"
      [listStyle]="FileListStyle.CARDS"
      [enableFileManagement]="'SORLA_FILE_CREATE' | hasPermission"
    >
      <sl-page-heading icon="sl-file" [heading]="messages.FILES" />
    </sl-file-list-container>
  `,
  styleUrl: './home-page.css',
})
export default class SlHomeFilesComponent {
  private readonly service = inject(SorlaService);

  /**
   * Templates can read members of the class but not imports, so the imported object is repeated as
   * a field.
   */
  protected readonly FileListStyle = FileListStyle;
  protected readonly messages = HomeConstants;
  /**
   * The arrow functions call the methods on the service, which keeps their "this" intact.
   */
  protected readonly files = createFileList({
    load: () => this.service.getFiles(),
    remove: hash => this.service.removeFile(hash),
  });
}
