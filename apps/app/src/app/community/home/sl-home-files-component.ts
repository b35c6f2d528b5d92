import { Component, inject } from '@angular/core';
import { createFileList } from '#app/community/files/create-file-list.ts';
import { FileListStyle } from '#app/community/files/file-list-style.ts';
import { SlFileListContainerComponent } from '#app/community/files/components/sl-file-list-container-component.ts';
import { HasPermissionPipe } from '#app/session/has-permission-pipe.ts';
import { SorlaService } from '#app/shared/sorla/sorla-service.ts';

/** The tab with the Sorla's files. */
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
