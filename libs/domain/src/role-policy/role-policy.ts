import { Permission } from '../role/permission.ts';
import { SorlaRoleType } from '../role/sorla-role-type.ts';
import { roleFromType } from '../role-catalogue/role-from-type.ts';
import { SorlaSettingKey } from '../setting/sorla-setting-key.ts';
import { SorlaType } from '../sorla/sorla-type.ts';

/** Which roles a type of Sorla has, and who gets which. */
interface RolePolicy {
  /** The highest first. */
  readonly availableRoles: readonly SorlaRoleType[];
  /** For those who join or are invited. */
  readonly defaultRole: SorlaRoleType;
  readonly creatorRole: SorlaRoleType;
  readonly defaultVideoUploadRoleTypes: readonly SorlaRoleType[];
  readonly defaultSettings: Partial<Record<SorlaSettingKey, unknown>>;
}

export const rolePolicies: Record<SorlaType, RolePolicy> = {
  [SorlaType.SORLA]: {
    availableRoles: [
      SorlaRoleType.SUPERADMIN,
      SorlaRoleType.DISTRICT_MANAGER,
      SorlaRoleType.DISTRICT_LEADER,
      SorlaRoleType.SCHOOL_MANAGER,
      SorlaRoleType.OWNER,
      SorlaRoleType.MANAGER,
      SorlaRoleType.TEACHER,
      SorlaRoleType.STAFF,
      SorlaRoleType.STUDENT_LEADER,
      SorlaRoleType.STUDENT,
      SorlaRoleType.PARENT,
      SorlaRoleType.READ_ONLY,
      SorlaRoleType.KIOSK,
    ],
    defaultRole: SorlaRoleType.STUDENT,
    creatorRole: SorlaRoleType.OWNER,
    defaultVideoUploadRoleTypes: [
      SorlaRoleType.DISTRICT_MANAGER,
      SorlaRoleType.DISTRICT_LEADER,
      SorlaRoleType.OWNER,
      SorlaRoleType.MANAGER,
    ],
    defaultSettings: { [SorlaSettingKey.FEATURE_ENABLE_GROUPS]: true },
  },
  [SorlaType.CONFERENCE]: {
    availableRoles: [
      SorlaRoleType.SUPERADMIN,
      SorlaRoleType.OWNER,
      SorlaRoleType.MANAGER,
      SorlaRoleType.ATTENDEE,
      SorlaRoleType.READ_ONLY,
    ],
    defaultRole: SorlaRoleType.ATTENDEE,
    creatorRole: SorlaRoleType.OWNER,
    defaultVideoUploadRoleTypes: [SorlaRoleType.OWNER, SorlaRoleType.MANAGER],
    defaultSettings: { [SorlaSettingKey.FEATURE_ENABLE_GROUPS]: true },
  },
};

/** The roles whose right to comment can't be switched, in any Sorla. */
export const immutableCommentRoles: readonly SorlaRoleType[] = [
  SorlaRoleType.MANAGER,
  SorlaRoleType.OWNER,
  SorlaRoleType.DISTRICT_LEADER,
  SorlaRoleType.DISTRICT_MANAGER,
];

/** The roles whose right to create groups can't be switched, in any Sorla. */
export const immutableGroupCreateRoles: readonly SorlaRoleType[] = [
  SorlaRoleType.MANAGER,
  SorlaRoleType.OWNER,
  SorlaRoleType.DISTRICT_LEADER,
  SorlaRoleType.SCHOOL_MANAGER,
  SorlaRoleType.DISTRICT_MANAGER,
];

/** @public */
export function getAvailableRolesWithPermission(
  type: SorlaType,
  permission: Permission,
): SorlaRoleType[] {
  return rolePolicies[type].availableRoles.filter(role =>
    roleFromType(role).permissions.includes(permission),
  );
}

/** The roles that somebody with the role can give: their own and those below. */
export function getSorlaRolesFilteredForUserRole(
  type: SorlaType,
  role: SorlaRoleType,
): SorlaRoleType[] {
  const { availableRoles } = rolePolicies[type];
  return availableRoles.includes(role) ? availableRoles.slice(availableRoles.indexOf(role)) : [];
}

/**
 * The roles that somebody may assign, and whose people they may change. The manager of a single
 * school ranks above the owners, but can't assign roles that have access to all schools. Owners can
 * assign the role of a school manager.
 */
export function getAssignableRoles(type: SorlaType, role: SorlaRoleType): SorlaRoleType[] {
  const hasAllSchools = (one: SorlaRoleType) =>
    roleFromType(one).permissions.includes(Permission.GROUP_ALLOW_ANY_PARENT_GROUP);
  const { OWNER, SCHOOL_MANAGER } = SorlaRoleType;
  const below = getSorlaRolesFilteredForUserRole(type, role);
  return rolePolicies[type].availableRoles.filter(
    one =>
      (below.includes(one) || (role === OWNER && one === SCHOOL_MANAGER)) &&
      (hasAllSchools(role) || !hasAllSchools(one)),
  );
}

/** The lower of two roles; one that the Sorla doesn't have counts as the lowest. */
export function maxAvailableRole(
  type: SorlaType,
  a: SorlaRoleType,
  b: SorlaRoleType,
): SorlaRoleType {
  const { availableRoles } = rolePolicies[type];
  if (!availableRoles.includes(b)) return b;
  return !availableRoles.includes(a) || availableRoles.indexOf(a) > availableRoles.indexOf(b)
    ? a
    : b;
}

/** Whether somebody may delete their own account. A Sorla must not lose its owner that way. */
export const mayDeleteOwnAccount = (role: string | undefined): boolean =>
  !!role && role !== SorlaRoleType.OWNER && role !== SorlaRoleType.KIOSK;

/** Why the last owner can't be archived, deleted or given another role. */
export const LAST_OWNER_REFUSAL =
  'A Sorla needs an owner. Please give this role to somebody else first.';

/** Why the last super administrator can't leave: nobody else could give the role to anybody. */
export const LAST_SUPERADMIN_REFUSAL =
  'You are the only super administrator. Please give this role to somebody else first.';
