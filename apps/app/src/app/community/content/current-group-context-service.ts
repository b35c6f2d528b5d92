import { Service, computed, inject } from '@angular/core';
import type { ContentTypeInfo } from '#domain/content';
import { isOwner } from '#domain/group';
import { Permission } from '#domain/role';
import { PermissionsService } from '#app/session';
import { GroupsFacade } from '#app/shared/group-data';

/** Where new content would go: into the group whose pages are open, or into the Sorla's feed. */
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

  /** Whether the user may post this kind of content here. */
  canPostKind({ createPermission, groupCreatePermission }: ContentTypeInfo): boolean {
    const permission = this.currentGroupHash() ? groupCreatePermission : createPermission;
    if (permission === undefined) return false;
    return this.currentGroupHash()
      ? this.groups.canPostContentTypeToGroup(this.currentGroup(), permission)
      : this.canPostContent() && this.permissions.hasPermission(permission);
  }
}
