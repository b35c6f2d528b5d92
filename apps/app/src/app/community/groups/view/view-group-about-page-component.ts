/*
 * Builds the About tab from the group and the details that the page service holds, and stays empty
 * until the group is known. Header and gallery appear only for people who aren't members. If the
 * details can't be loaded, a message appears above the description, which is still shown because
 * it needs only the group.
 */
import { Component, inject } from '@angular/core';
import { isMember } from '#domain/group/group-record.ts';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { SlModuleEnabledDirective } from '#app/session/module-enabled/sl-module-enabled-directive.ts';
import { GroupMemberMessages } from '../groups-messages.ts';
import { GroupAboutComponent } from './group-about-component.ts';
import { GroupDetailsComponent } from './group-details-component.ts';
import { GroupGalleryComponent } from './group-gallery-component.ts';
import { GroupPageService } from './group-page-service.ts';

/** The About tab, which everybody may open. People who aren't members can join the group here. */
@Component({
  selector: 'sl-view-group-about-page',
  imports: [
    GroupAboutComponent,
    GroupDetailsComponent,
    GroupGalleryComponent,
    SlLoadStatusComponent,
    SlModuleEnabledDirective,
  ],
  template: `
    @if (page.group(); as group) {
      @if (!isMember(group)) {
        <sl-group-details [group]="group" [groupDetails]="page.details()" />
        <sl-group-gallery *slModuleEnabled="galleryModule" [group]="group" />
      }
      <sl-load-status failureOnly [source]="page.loaded" [failed]="messages.LOAD_FAILED" />
      <sl-group-about [group]="group" [groupDetails]="page.details()" />
    }
  `,
  styleUrl: './group-tab.css',
})
export class ViewGroupAboutPageComponent {
  /**
   * Not provided here. The service isn't provided automatically, so a component further up, such
   * as the group page, has to provide it.
   */
  protected readonly page = inject(GroupPageService);

  protected readonly messages = GroupMemberMessages;
  protected readonly galleryModule = ModuleToggleKey.PHOTO_GALLERY_ENABLED;
  /**
   * Templates can only reach members of the class, so the imported function needs a field.
   */
  protected readonly isMember = isMember;
}
