import type { DisplayNameFormat } from '#domain/display-name/display-name-format.ts';
import type { RoleFields } from '#domain/role-catalogue/user-role.ts';
import type { Role } from '#generated/role';
import { type PlainMessage, plainMessage } from '#domain/type/plain-message.ts';

/** A role as the current Sorla has it: which rights it may have, and which of them are fixed. */
export interface RoleInfo extends Omit<
  PlainMessage<Role>,
  'id' | 'type' | 'displaynameformat' | 'rolefields'
> {
  readonly roleType: string;
  readonly roleDisplayNameFormat: DisplayNameFormat;
  readonly roleFields: RoleFields;
}

export function toRoleInfo(role: Role): RoleInfo {
  const { id, type, displaynameformat, rolefields, ...info } = plainMessage(role);
  return {
    ...info,
    roleType: type,
    roleDisplayNameFormat: displaynameformat,
    roleFields: rolefields,
  };
}
