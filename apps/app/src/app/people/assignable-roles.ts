import { computed, inject } from '@angular/core';
import { getAssignableRoles } from '#domain/role-policy';
import { RolesService } from '../core/roles/index.ts';
import { PermissionsService, SorlaFacade } from '../session/index.ts';

/** The roles that the signed-in person may give. Only people of these roles are theirs to edit. */
export function injectAssignableRoles() {
  const roles = inject(RolesService).roles;
  const sorlaInfo = inject(SorlaFacade).sorlaInfo;
  const { sorlaRoleType } = inject(PermissionsService);

  return computed(() => {
    const [sorla, own] = [sorlaInfo(), sorlaRoleType()];
    if (!sorla || !own) return [];
    const types: readonly string[] = getAssignableRoles(sorla.sorlaType, own);
    return roles().filter(({ roleType }) => types.includes(roleType));
  });
}
