import { Service, computed, inject } from '@angular/core';
import type { ContentTypeInfo } from '#domain/content/content-type-string.ts';
import { isOwner } from '#domain/group/group-record.ts';
import { Permission } from '#domain/role/permission.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { GroupsFacade } from '#app/shared/group-data/groups-facade.ts';

/** The place for new content: the group whose pages are open, or the Sorla's feed. */
@Service()
export class CurrentGroupContextService {
  private readonly groups = inject(GroupsFacade);
  private readonly permissions = inject(PermissionsService);

  readonly currentGroupHash = this.groups.currentGroupHash;
  readonly currentGroup = this.groups.getCurrentGroup;
  readonly isOwner = computed(() => isOwner(this.currentGroup()));
  readonly inParentGroup = computed(() => !!this.currentGroup()?.isParent);
  readonly canPostContent = computed(() =>
    this.currentGroupHash()
      ? this.groups.canPostContentToGroup(this.currentGroup())
      : this.permissions.hasPermission(Permission.SORLA_CONTENT_MAIN_FEED),
  );

  /**
   * Whether the user may post this kind of content in the group. An empty text means the Sorla's
   * feed.
   */
  canPostKind(kind: ContentTypeInfo, groupHash = this.currentGroupHash()): boolean {
    const { createPermission, groupCreatePermission } = kind;
    if (!groupHash) {
      const isKnown = createPermission !== undefined;
      const needed = [Permission.SORLA_CONTENT_MAIN_FEED, createPermission!];
      return isKnown && this.permissions.hasPermission(needed);
    }
    const group = this.groups.getGroup(groupHash);
    return (
      groupCreatePermission !== undefined &&
      this.groups.canPostContentTypeToGroup(group, groupCreatePermission)
    );
  }
}
