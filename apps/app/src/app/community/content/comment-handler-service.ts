import { Service, computed, inject } from '@angular/core';
import { mayComment } from '#domain/content/may-comment.ts';
import { SorlaContent } from '#generated/services/sorla_content';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { RolesService } from '#app/session/roles/roles-service.ts';
import { GroupsFacade } from '#app/shared/group-data/groups-facade.ts';

/** Knows who may comment. Templates that call it update when the roles and groups have loaded. */
@Service()
export class CommentHandlerService {
  private readonly client = grpcClient(SorlaContent);
  private readonly groups = inject(GroupsFacade);
  private readonly permissions = inject(PermissionsService);
  private readonly roles = inject(RolesService);

  private readonly sorlaRoles = computed(() =>
    this.roles.commentPermitableRoles().map(({ roleType }) => roleType),
  );

  /** An empty list has to be sent as well. It makes the content follow the defaults. */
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

  /**
   * Returns the roles that may comment in the group, which defaults to the current one. Without a
   * group, returns those of the Sorla.
   */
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
