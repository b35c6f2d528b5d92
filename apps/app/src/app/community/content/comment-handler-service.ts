import { Service, computed, inject } from '@angular/core';
import { mayComment } from '#domain/content/may-comment.ts';
import { SorlaContent } from '#generated/services/sorla_content';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { RolesService } from '#app/session/roles/roles-service.ts';
import { GroupsFacade } from '#app/shared/group-data/groups-facade.ts';

/** Who may comment. A read in a view follows the roles and the groups as they load. */
@Service()
export class CommentHandlerService {
  private readonly client = grpcClient(SorlaContent);
  private readonly groups = inject(GroupsFacade);
  private readonly permissions = inject(PermissionsService);
  private readonly roles = inject(RolesService);

  private readonly sorlaRoles = computed(() =>
    this.roles.commentPermitableRoles().map(({ roleType }) => roleType),
  );

  /** An empty list is sent too: the content then follows the defaults. */
  async sendCommentRolesRequest(
    contentHash: string,
    roleTypes: readonly string[] | null | undefined,
  ): Promise<void> {
    if (!roleTypes) return;
    await this.client.setCommentingRoles({
      contentHash,
      allowedCommentingRoleTypes: [...roleTypes],
    });
  }

  /** The list of that group, by default the current one. Without a group, the Sorla's. */
  getDefaultCommentableRoles(groupHash = this.groups.currentGroupHash()): readonly string[] {
    return this.groups.getGroup(groupHash)?.allowedCommentingRoleTypes ?? this.sorlaRoles();
  }

  canCurrentUserComment(contentRoles: readonly string[] | undefined, ownerGroupHash = ''): boolean {
    return mayComment(this.permissions.actor, {
      contentRoles,
      group: this.groups.getGroup(ownerGroupHash),
      sorlaRoles: this.sorlaRoles(),
    });
  }
}
