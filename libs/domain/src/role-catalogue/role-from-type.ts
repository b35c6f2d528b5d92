import { DisplayNameFormat } from '../display-name/display-name-format.ts';
import { Permission } from '../role/permission.ts';
import { SorlaRoleType } from '../role/sorla-role-type.ts';
import { SorlaSettingKey } from '../setting/sorla-setting-key.ts';
import { rolePermissions } from './role-permissions.ts';
import { IDRole, RoleFields, type UserRole } from './user-role.ts';

/**
 * The base of every definition and of unknownRole. Whatever a role doesn't override stays off, so
 * a new flag added here as false reaches all roles.
 */
const sharesNothing = {
  feedPermittable: false,
  galleryPermittable: false,
  groupFeedPermittable: false,
  programManagePermittable: false,
  videoUploadPermittable: false,
  commentPermittable: false,
  groupCreatePermittable: false,
  admin: false,
  requiredFeatures: [],
  sendToMailChimp: false,
  overridablePermissions: [],
};

/**
 * Turns on each sharing right except programManagePermittable, which a role must set for itself.
 * Roles may also switch a right off again, as DISTRICT_MANAGER and OWNER do with
 * groupFeedPermittable.
 */
const shares = {
  ...sharesNothing,
  feedPermittable: true,
  galleryPermittable: true,
  groupFeedPermittable: true,
  videoUploadPermittable: true,
  commentPermittable: true,
  groupCreatePermittable: true,
};

/**
 * Leaves out the two fields that are filled in when userRoles is built, so a definition can't
 * contradict its key or the permission table.
 */
type Definition = Omit<UserRole, 'roleType' | 'permissions'>;

/**
 * The Record type makes the compiler demand an entry for each role. The spread has to come first
 * in an entry: placed last, it would reset values such as `admin: true`. An overridable permission
 * may be on or off by default: OWNER has CONTENT_SMS_MESSAGE_CREATE and can lose it, while
 * SCHOOL_MANAGER lacks it and can be given it.
 */
const definitions: Record<SorlaRoleType, Definition> = {
  SUPERADMIN: {
    ...sharesNothing,
    name: 'Super Admin',
    displayNameFormat: DisplayNameFormat.FIRST_L,
    iconUrl: 'assets/roles/super-admin.svg',
    iconColor: '#6FB2D7',
    capabilitiesDescription:
      'Super Administrators will be allowed to share posts, pictures, videos, events, and polls',
    admin: true,
    overridablePermissions: rolePermissions(SorlaRoleType.SUPERADMIN),
  },
  DISTRICT_MANAGER: {
    ...shares,
    name: 'District Manager',
    displayNameFormat: DisplayNameFormat.F_LAST,
    iconUrl: 'assets/roles/district-manager.svg',
    iconColor: '#2465B9',
    capabilitiesDescription:
      'District Managers will be allowed to share announcements, posts, pictures, videos, events, and polls, and will be able to access all Sorlas in their district.',
    groupFeedPermittable: false,
    programManagePermittable: true,
    admin: true,
    sendToMailChimp: true,
    overridablePermissions: [Permission.CONTENT_SMS_MESSAGE_CREATE],
  },
  DISTRICT_LEADER: {
    ...shares,
    name: 'District Leader',
    displayNameFormat: DisplayNameFormat.F_LAST,
    iconUrl: 'assets/roles/district.svg',
    iconColor: '#1D2F5A',
    capabilitiesDescription:
      'District leaders will be allowed to share announcements, posts, pictures, and videos',
    programManagePermittable: true,
    admin: true,
    requiredFeatures: [SorlaSettingKey.FEATURE_DISTRICT_ENABLED],
  },
  SCHOOL_MANAGER: {
    ...shares,
    name: 'School Manager',
    displayNameFormat: DisplayNameFormat.F_LAST,
    iconUrl: 'assets/roles/school-manager.svg',
    iconColor: '#FFBD2F',
    capabilitiesDescription:
      'School Managers will be allowed to share posts, pictures, videos, events, and polls',
    admin: true,
    sendToMailChimp: true,
    requiredFeatures: [SorlaSettingKey.FEATURE_DISTRICT_ENABLED],
    overridablePermissions: [Permission.CONTENT_SMS_MESSAGE_CREATE],
  },
  OWNER: {
    ...shares,
    name: 'Owner',
    displayNameFormat: DisplayNameFormat.F_LAST,
    iconUrl: 'assets/roles/owner.svg',
    iconColor: '#2465B9',
    capabilitiesDescription:
      'Owners will be allowed to share announcements, posts, pictures, videos, events, and polls',
    groupFeedPermittable: false,
    programManagePermittable: true,
    admin: true,
    sendToMailChimp: true,
    overridablePermissions: [Permission.CONTENT_SMS_MESSAGE_CREATE],
  },
  MANAGER: {
    ...shares,
    name: 'Manager',
    displayNameFormat: DisplayNameFormat.F_LAST,
    iconUrl: 'assets/roles/manager.svg',
    iconColor: '#A190D8',
    capabilitiesDescription:
      'Managers will be allowed to share announcements, posts, pictures, and videos',
    programManagePermittable: true,
    admin: true,
    sendToMailChimp: true,
    overridablePermissions: [Permission.CONTENT_SMS_MESSAGE_CREATE],
  },
  TEACHER: {
    ...shares,
    name: 'Teacher',
    displayNameFormat: DisplayNameFormat.F_LAST,
    iconUrl: 'assets/roles/teacher.svg',
    iconColor: '#E27336',
    capabilitiesDescription:
      'Teachers will be allowed to share posts, pictures, videos, events, and polls',
    admin: true,
    sendToMailChimp: true,
  },
  STAFF: {
    ...shares,
    name: 'Staff',
    displayNameFormat: DisplayNameFormat.F_LAST,
    iconUrl: 'assets/roles/staff.svg',
    iconColor: '#7F6ACB',
    capabilitiesDescription:
      'Staff will be allowed to share posts, pictures, videos, events, and polls',
    admin: true,
    sendToMailChimp: true,
  },
  STUDENT_LEADER: {
    ...shares,
    name: 'Student Leader',
    displayNameFormat: DisplayNameFormat.FIRST_LAST,
    iconUrl: 'assets/roles/student-leader.svg',
    iconColor: '#86BFAC',
    capabilitiesDescription:
      'Student leaders will be allowed to share posts, pictures, videos, and events',
    roleFields: RoleFields.GRAD_STUDENT,
    IDRole: IDRole.STUDENT,
  },
  STUDENT: {
    ...shares,
    name: 'Student',
    displayNameFormat: DisplayNameFormat.FIRST_LAST,
    iconUrl: 'assets/roles/student.svg',
    iconColor: '#0B6B83',
    capabilitiesDescription: 'Students will be allowed to share posts, pictures, and videos',
    roleFields: RoleFields.GRAD_STUDENT,
    IDRole: IDRole.STUDENT,
  },
  PARENT: {
    ...shares,
    name: 'Parent',
    displayNameFormat: DisplayNameFormat.FIRST_LAST,
    iconUrl: 'assets/roles/parent.svg',
    iconColor: '#C55683',
    capabilitiesDescription: 'Parents will be allowed to share posts, pictures, and videos',
    IDRole: IDRole.PARENT,
  },
  ATTENDEE: {
    ...shares,
    name: 'Attendee',
    displayNameFormat: DisplayNameFormat.FIRST_LAST,
    iconUrl: '',
    iconColor: '#1DCE4D',
    capabilitiesDescription: 'Attendees will be allowed to share posts, pictures, and videos',
  },
  READ_ONLY: {
    ...sharesNothing,
    name: 'Read-Only',
    displayNameFormat: DisplayNameFormat.FIRST_LAST,
    iconUrl: 'assets/roles/read-only.svg',
    iconColor: '#c53635',
    capabilitiesDescription: '',
    roleFields: RoleFields.GRAD_STUDENT,
    IDRole: IDRole.STUDENT,
  },
  KIOSK: {
    ...sharesNothing,
    name: 'Kiosk',
    displayNameFormat: DisplayNameFormat.F_LAST,
    iconUrl: 'assets/roles/kiosk.svg',
    iconColor: '#2465B9',
    capabilitiesDescription: 'Kiosk role is a limited role to be used for kiosk devices.',
  },
};

/**
 * KIOSK, for example, gets one permission, because its column is marked in the KIOSK_MANAGE row
 * only. A new role also needs a column in role-permissions.ts: without one, indexOf gives -1, no
 * mark matches and the role ends up with no permissions, which the compiler doesn't notice.
 */
const userRoles = Object.values(SorlaRoleType).map((roleType): UserRole => ({
  ...definitions[roleType],
  roleType,
  permissions: rolePermissions(roleType),
}));

/**
 * Stands in for roles that only a newer backend knows, so that one person with such a role doesn't
 * break a whole list.
 */
const unknownRole: UserRole = {
  ...sharesNothing,
  name: '',
  displayNameFormat: DisplayNameFormat.FIRST_L,
  iconUrl: '',
  iconColor: '',
  capabilitiesDescription: '',
  permissions: [],
};

/**
 * Never returns undefined and never throws. An unknown type gives a role with an empty name, no
 * permissions and no roleType, so test for a missing roleType to recognise it.
 */
export function roleFromType(roleType: string): UserRole {
  return userRoles.find(role => role.roleType === roleType) ?? unknownRole;
}

/** Returns the type of a role in a list of people, which may contain the type or the name. */
export const toRoleType = (role: string): string =>
  userRoles.find(({ name }) => name === role)?.roleType ?? role;

/**
 * Finds the role by the name on a person's badge, for callers that know nothing else about the
 * role.
 */
export function badgeRoleNameToSorlaRoleType(badgeRoleName: string): SorlaRoleType | undefined {
  // Case and punctuation count: "Read-Only" finds READ_ONLY, "read only" finds nothing. Renaming a
  // role in the definitions therefore breaks the match for badges that carry the old name.
  const role = userRoles.find(role => role.name === badgeRoleName);
  if (!role) {
    // A miss is only logged, so callers must handle undefined themselves; toRoleType, by contrast,
    // hands back its input silently.
    console.warn('badgeRoleNameToSorlaRoleType unhandled badgeRoleName:', badgeRoleName);
  }
  return role?.roleType;
}
