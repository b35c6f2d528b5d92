import type { DisplayNameFormat } from '#domain/display-name/display-name-format.ts';
import type { RoleFields } from '#domain/role-catalogue/user-role.ts';
import type { Role } from '#generated/role';
import { type PlainMessage, plainMessage } from '#domain/type/plain-message.ts';

/** A role in the current Sorla, with the rights that it may have and those that are fixed. */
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
