import type { Permission } from '../role/permission.ts';
import type { SorlaRoleType } from '../role/sorla-role-type.ts';

/** What an ID token says about the signed-in person, under its claim "sorla". */
export interface IdTokenClaims {
  readonly person: { readonly personHash: string; readonly displayName: string };
  readonly perms: readonly Permission[];
  readonly role: SorlaRoleType;
}
