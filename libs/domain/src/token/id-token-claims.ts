import type { Permission } from '../role/index.ts';
import type { SorlaRoleType } from '../role/index.ts';

/** What an ID token says about the signed-in person, under its claim "sorla". */
export interface IdTokenClaims {
  readonly person: { readonly personHash: string; readonly displayName: string };
  readonly perms: readonly Permission[];
  readonly role: SorlaRoleType;
}
