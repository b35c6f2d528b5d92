import { Component, inject, input } from '@angular/core';
import type { FileUploadOption } from '#app/community/files/bulk-upload.ts';
import { SlFileUploadOverlayComponent } from '#app/community/files/components/sl-file-upload-overlay-component.ts';
import { GroupsService } from '#app/shared/group-data/groups-service.ts';

/** Adds the picked files to the group's files. */
@Component({
  selector: 'sl-group-file-upload-overlay',
  imports: [SlFileUploadOverlayComponent],
  template: '<sl-file-upload-overlay [groupHash]="groupHash()" [save]="save" />',
})
export default class GroupFileUploadOverlayComponent {
  private readonly service = inject(GroupsService);

  /** Set by the route. */
  readonly groupHash = input.required<string>();

  protected readonly save = (files: readonly FileUploadOption[]) =>
    this.service.addGroupFiles(
      this.groupHash(),
      files.map(({ assetPath, title }) => ({ assetPath, name: title })),
    );
}
