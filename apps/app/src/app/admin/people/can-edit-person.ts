import { computed, inject } from '@angular/core';
import { toRoleType } from '#domain/role-catalogue/role-from-type.ts';
import { getAssignableRoles } from '#domain/role-policy/role-policy.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';

/**
 * Returns a function that checks whether the signed-in person may assign a role, and so edit people
 * who have it.
 */
export function injectCanEditPerson(): (role: string) => boolean {
  const { sorlaInfo } = inject(SorlaFacade);
  const { sorlaRoleType } = inject(PermissionsService);

  const assignable = computed((): readonly string[] => {
    const [sorla, own] = [sorlaInfo(), sorlaRoleType()];
    return sorla && own ? getAssignableRoles(sorla.sorlaType, own) : [];
  });
  return role => assignable().includes(toRoleType(role));
}
