import { Component, computed, inject } from '@angular/core';
import { createFileList } from '#app/community/files/create-file-list.ts';
import { FileListStyle } from '#app/community/files/file-list-style.ts';
import { SlFileListContainerComponent } from '#app/community/files/components/sl-file-list-container-component.ts';
import { GroupsFacade } from '#app/shared/group-data/groups-facade.ts';
import { GroupsService } from '#app/shared/group-data/groups-service.ts';
import { GroupPageService } from '../view/group-page-service.ts';

/** The group's files and links. The owner can add and delete them. */
@Component({
  selector: 'sl-view-group-files-page',
  imports: [SlFileListContainerComponent],
  template: `
    <sl-file-list-container
      [files]="files"
      [listStyle]="style"
      [enableFileManagement]="canManage()"
      [enableCreateURL]="canManage()"
    />
  `,
  styleUrl: '../view/group-tab.css',
})
export class ViewGroupFilesPageComponent {
  private readonly groups = inject(GroupsFacade);
  private readonly service = inject(GroupsService);
  /** Read once, because each group creates a new page. */
  private readonly groupHash = this.groups.currentGroupHash();

  protected readonly style = FileListStyle.CARDS;
  protected readonly canManage = computed(() =>
    this.groups.may('manageFiles', this.groups.getGroup(this.groupHash)),
  );
  protected readonly files = createFileList({
    groupHash: this.groupHash,
    load: () => this.service.getGroupFiles(this.groupHash),
    remove: hash => this.service.removeGroupFile(this.groupHash, hash),
  });

  constructor() {
    inject(GroupPageService).watchForRefusal(this.files);
  }
}
