import { Component, inject } from '@angular/core';
import { createFileList } from '#app/community/files';
import { FileListStyle, SlFileListContainerComponent } from '#app/community/files/components';
import { HasPermissionPipe } from '#app/session';
import { SorlaService } from '#app/shared/sorla';

/** The Sorla's files as a tab of Home. */
@Component({
  selector: 'sl-home-files',
  imports: [HasPermissionPipe, SlFileListContainerComponent],
  template: `
    <sl-file-list-container
      class="column"
      [files]="files"
      [listStyle]="FileListStyle.CARDS"
      [enableFileManagement]="'SORLA_FILE_CREATE' | hasPermission"
    />
  `,
  styleUrl: './home-page.css',
})
export default class SlHomeFilesComponent {
  private readonly service = inject(SorlaService);

  protected readonly FileListStyle = FileListStyle;
  protected readonly files = createFileList({
    load: () => this.service.getFiles(),
    remove: hash => this.service.removeFile(hash),
  });
}
