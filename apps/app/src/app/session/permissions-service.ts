import { Service, computed, inject } from '@angular/core';
import type { Actor } from '#domain/role/actor.ts';
import type { Permission } from '#domain/role/permission.ts';
import type { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import { grantedPermissions } from '#domain/token/id-token-claims.ts';
import { AuthInfoService } from './auth-info-service.ts';

/** The permissions that a tab or route requires. If both lists are given, `only` applies. */
export interface PermissionRule {
  readonly only?: readonly Permission[];
  readonly atLeastOne?: readonly Permission[];
}

/**
 * The permissions of the signed-in person, from their ID token. Templates that read them stay
 * current.
 */
@Service()
export class PermissionsService {
  private readonly authInfo = inject(AuthInfoService).authInfo;
  private readonly permissions = computed(() => grantedPermissions(this.authInfo()));

  readonly sorlaRoleType = computed(() => this.authInfo()?.role);

  /** The signed-in person, in the form that the rules in `libs/domain` take. */
  get actor(): Actor {
    return { role: this.sorlaRoleType(), has: permission => this.hasPermission(permission) };
  }

  hasRoleType(roleType: SorlaRoleType): boolean {
    return this.sorlaRoleType() === roleType;
  }

  /** A list requires all of its permissions, or just one of them if `all` is false. */
  hasPermission(permission: Permission | readonly Permission[], all = true): boolean {
    if (typeof permission === 'number') return this.permissions().has(permission);
    return all
      ? permission.every(one => this.permissions().has(one))
      : permission.some(one => this.permissions().has(one));
  }

  hasTabRoutePermissions(rule: PermissionRule | undefined): boolean {
    if (rule?.only) return this.hasPermission(rule.only);
    return !rule?.atLeastOne?.length || this.hasPermission(rule.atLeastOne, false);
  }
}
