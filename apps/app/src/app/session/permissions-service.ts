import { Service, computed, inject } from '@angular/core';
import type { Actor } from '#domain/role/actor.ts';
import type { Permission } from '#domain/role/permission.ts';
import type { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import { AuthInfoService } from './auth-info-service.ts';

/** What a tab or route asks for; `only` goes before `atLeastOne`. */
export interface PermissionRule {
  readonly only?: readonly Permission[];
  readonly atLeastOne?: readonly Permission[];
}

/** What the signed-in person may do, as their ID token says; an answer read in a view follows it. */
@Service()
export class PermissionsService {
  private readonly authInfo = inject(AuthInfoService).authInfo;
  private readonly permissions = computed(() => new Set(this.authInfo()?.perms));

  readonly sorlaRoleType = computed(() => this.authInfo()?.role);

  /** The signed-in person for the rules of `libs/domain`. */
  get actor(): Actor {
    return { role: this.sorlaRoleType(), has: permission => this.hasPermission(permission) };
  }

  hasRoleType(roleType: SorlaRoleType): boolean {
    return this.sorlaRoleType() === roleType;
  }

  /** Of a list all permissions must be held, or one of them where `all` is false. */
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
