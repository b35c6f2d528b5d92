/*
 * Shows the Sorla's files in an overlay by joining a file list, fed by `SorlaService`, to the
 * container that displays it. Managing files is enabled only for users with the
 * `SORLA_FILE_CREATE` permission.
 */
import { Component, inject } from '@angular/core';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { HasPermissionPipe } from '#app/session/has-permission-pipe.ts';
import { SorlaService } from '#app/shared/sorla/sorla-service.ts';
import { createFileList } from './create-file-list.ts';
import { FilesMessages } from './files-messages.ts';
import { SlFileListContainerComponent } from './components/sl-file-list-container-component.ts';

/** The Sorla's files in an overlay. */
@Component({
  selector: 'sl-sorla-files',
  imports: [HasPermissionPipe, SlFileListContainerComponent, SlOverlayPrimaryComponent],
  template: `
    <sl-overlay-primary [overlayTitle]="messages.TITLE">
      <sl-file-list-container
        [files]="files"
        [enableFileManagement]="'SORLA_FILE_CREATE' | hasPermission"
      />
    </sl-overlay-primary>
  `,
})
export default class SorlaFilesComponent {
  private readonly service = inject(SorlaService);

  protected readonly messages = FilesMessages;
  /**
   * Must run while the component is being constructed, since `createFileList` calls `inject`.
   * Leaving out `groupHash` makes the list accept only file updates that carry no group hash
   * either.
   */
  protected readonly files = createFileList({
    load: () => this.service.getFiles(),
    remove: hash => this.service.removeFile(hash),
  });
}
