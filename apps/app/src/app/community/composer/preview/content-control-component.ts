import { Component, computed, inject, resource } from '@angular/core';
import { contentTypeInfo, type ContentTypeString } from '#domain/content/content-type-string.ts';
import { isOwner } from '#domain/group/group-record.ts';
import { Permission } from '#domain/role/permission.ts';
import { MediaService } from '#ui/media/media-service.ts';
import { CommentHandlerService } from '#app/community/content/comment-handler-service.ts';
import { ContentEmailService } from '#app/community/content/content-email-service.ts';
import { ContentMetadataService } from '#app/community/content/content-metadata-service.ts';
import { SlContentPublishControlsComponent } from '#app/community/publishing/components/sl-content-publish-controls-component.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { RolesService } from '#app/session/roles/roles-service.ts';
import { GroupsFacade } from '#app/shared/group-data/groups-facade.ts';
import { ComposerMessages } from '../composer-messages.ts';
import { ComposerRoute } from '../composer-route.ts';
import { PublishOptions } from '../draft/publish-options.ts';
import type { PreviewControlEntry } from './preview-control-entry.ts';

/** The publish settings for content in the Sorla's feed or in a group. */
@Component({
  selector: 'sl-content-control',
  imports: [SlContentPublishControlsComponent],
  template: `
    <sl-content-publish-controls
      [stackInputs]="isNarrow()"
      [publishDate]="options.info().publishDate"
      [unpublishDate]="options.info().unpublishDate"
      [pinned]="!!options.info().endPinDate"
      [endPinDate]="options.info().endPinDate"
      [readonlyPinDays]="!('endPinDate' in options.changes())"
      [enableEmailContentOption]="mayEmail()"
      [emailContentRoleOptions]="roles.roles()"
      [emailContentRoles]="options.email().roleTypes"
      [emailContentIncludeUnregistered]="options.email().includeUnregistered"
      [commentingRoles]="options.info().commentRoleTypes ?? comments.getDefaultCommentableRoles()"
      [(emailContent)]="options.sendsEmail"
      (publishDateChange)="options.set({ publishDate: $event })"
      (unpublishDateChange)="options.set({ unpublishDate: $event })"
      (endPinDateChange)="options.set({ endPinDate: $event })"
      (emailContentRolesChange)="setEmail({ roleTypes: $event })"
      (emailContentIncludeUnregisteredChange)="setEmail({ includeUnregistered: $event })"
      (commentingRolesChange)="options.set({ commentRoleTypes: $event })"
    />
  `,
})
class ContentControlComponent {
  private readonly allowedTypes = inject(ContentEmailService).observeAllowedContentTypes();
  private readonly groups = inject(GroupsFacade);
  private readonly metadata = inject(ContentMetadataService);
  private readonly permissions = inject(PermissionsService);
  private readonly route = inject(ComposerRoute);
  protected readonly comments = inject(CommentHandlerService);
  protected readonly isNarrow = inject(MediaService).isMobileView;
  protected readonly options = inject(PublishOptions);
  protected readonly roles = inject(RolesService);

  /** Loaded from the content, because editing may start outside the group's pages. */
  private readonly ownerGroupHash = resource({
    params: () =>
      this.route.context() === 'group' && this.route.contentHash()
        ? this.route.placementHash()
        : undefined,
    loader: async ({ params: contentContextHash }) =>
      (await this.metadata.getContentMetadata({ contentContextHash })).ownerGroupHash,
  });
  private readonly group = computed(() => {
    if (this.route.context() !== 'group') return undefined;
    if (!this.route.contentHash()) return this.groups.getCurrentGroup();
    return this.ownerGroupHash.hasValue()
      ? this.groups.getGroup(this.ownerGroupHash.value())
      : undefined;
  });

  protected readonly mayEmail = computed(() => {
    const typeString = this.route.typeString() as ContentTypeString;
    const { contentType } = contentTypeInfo(typeString);
    // Backends name the types in either way, such as "POST" and "post".
    const names: readonly string[] = [contentType, typeString];
    return (
      this.allowedTypes().some(type => names.includes(type)) &&
      (this.permissions.hasPermission(Permission.EMAIL_CONTENT) ||
        (isOwner(this.group()) &&
          this.permissions.hasPermission(Permission.EMAIL_CONTENT_AS_GROUP_OWNER)))
    );
  });

  protected setEmail(changes: Partial<ReturnType<PublishOptions['email']>>): void {
    this.options.email.update(email => ({ ...email, ...changes }));
  }
}

export const CONTENT_CONTROL: PreviewControlEntry = {
  title: ComposerMessages.PUBLISHING_OPTIONS,
  component: ContentControlComponent,
  atLeastOne: [
    Permission.CONTENT_PUBLISH_DATES_SET,
    Permission.SORLA_CONTENT_PIN,
    Permission.EMAIL_CONTENT_AS_GROUP_OWNER,
    Permission.EMAIL_CONTENT,
  ],
};
