import { Permission } from '../role/permission.ts';
import type { SorlaRoleType } from '../role/sorla-role-type.ts';

/** What an ID token says about the signed-in person, under its claim "sorla". */
export interface IdTokenClaims {
  readonly person: { readonly personHash: string; readonly displayName: string };
  /** By number or by name. A renewed token may lack them. */
  readonly perms?: readonly (Permission | keyof typeof Permission)[] | null | undefined;
  readonly role: SorlaRoleType;
}

export const grantedPermissions = (claims: IdTokenClaims | undefined): Set<Permission> =>
  new Set(claims?.perms?.map(perm => (typeof perm === 'number' ? perm : Permission[perm])));
