import type { MembershipListType } from '#domain/membership-list/membership-list-type.ts';
import { Permission } from '#domain/role/permission.ts';
import type { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import { isStaffRole } from '#domain/role/staff-roles.ts';
import { roleFromType } from '#domain/role-catalogue/role-from-type.ts';
import type { SettingKeyOf } from '#domain/setting/sorla-settings.ts';
import { membershipLists, takeOffLists } from '../membership-list/membership-lists.ts';
import { personRoleChanged } from '../people/people-events.ts';
import type { Person, School } from '../school.ts';
import { getSetting } from '../sorla/sorla-settings.ts';
import { roleSettings } from './roles.ts';

type PermissionName = keyof typeof Permission;

/**
 * The permissions that the school can give to each role. Commenting depends on the content, so it
 * isn't listed.
 */
const ROLE_SETTING_GRANTS = [
  ['feedPermittable', 'SORLA_CONTENT_MAIN_FEED'],
  ['galleryPermittable', 'GALLERY_ADD_PHOTO'],
  ['videoUploadPermittable', 'VIDEO_UPLOAD'],
  ['groupCreatePermittable', 'CONTENT_GROUP_CREATE'],
] as const;

type SettingGrant = readonly [
  roles: readonly SorlaRoleType[],
  permission: PermissionName,
  ...switches: SettingKeyOf<boolean>[],
];

const STUDENTS = ['STUDENT', 'STUDENT_LEADER'] as const;

/** The roles have the permission while all of the settings are on. */
const SETTING_GRANTS: readonly SettingGrant[] = [
  [['TEACHER'], 'HALL_PASS_CREATE', 'PASS_TEACHERS_GRANT'],
  [['STAFF'], 'HALL_PASS_CREATE', 'PASS_STAFF_GRANT'],
  [STUDENTS, 'HALL_PASS_CREATE', 'PASS_STUDENTS_GRANT'],

  [['TEACHER'], 'PBIS_CREATE', 'PBIS_TEACHERS_TRACK'],
  [['STAFF'], 'PBIS_CREATE', 'PBIS_STAFF_TRACK'],
  [['STUDENT_LEADER'], 'PBIS_CREATE', 'PBIS_STUDENT_LEADERS_TRACK'],
  [['TEACHER'], 'CONSEQUENCE_CREATE', 'BM_CONSEQUENCE_ENABLE', 'BM_CONSEQUENCE_TEACHER'],
  [['STAFF'], 'CONSEQUENCE_CREATE', 'BM_CONSEQUENCE_ENABLE', 'BM_CONSEQUENCE_STAFF'],

  [['TEACHER'], 'FLEXTIME_MANAGE_OWN_ACTIVITY', 'FTM_TEACHERS_ENABLE'],
  [['STAFF'], 'FLEXTIME_MANAGE_OWN_ACTIVITY', 'FTM_STAFF_ENABLE'],

  [['TEACHER'], 'POINTS_ALLOCATE_ALLOWED', 'FEATURE_TRACKING_TEACHER_POINTS'],
  [['STAFF'], 'POINTS_ALLOCATE_ALLOWED', 'FEATURE_TRACKING_STAFF_POINTS'],
  [['TEACHER'], 'MANAGE_REWARDS', 'PM_REWARDS_STORE', 'PM_TEACHERS_REWARDS'],
  [['STAFF'], 'MANAGE_REWARDS', 'PM_REWARDS_STORE', 'PM_STAFF_REWARDS'],

  [['TEACHER', 'STAFF'], 'ID_CHANGE_OWN_PHOTO', 'ID_STAFF_CHANGE_PICTURE'],
  [STUDENTS, 'ID_CHANGE_OWN_PHOTO', 'ID_UPLOAD_TEMP_PHOTO'],
];

/**
 * The permissions of the members of active lists. Managers of a single event or user list get none.
 */
// prettier-ignore
const LIST_GRANTS: Partial<Record<MembershipListType, readonly PermissionName[]>> = {
  HALL_PASS_MANAGER: ['HALL_PASS_CREATE', 'HALL_PASS_MANAGE', 'HALL_PASS_TYPE_MANAGE', 'HALL_PASS_VIEW_REPORTS'],
  HP_REPORT_VIEWER: ['HALL_PASS_VIEW_REPORTS'],

  BEHAVIOR_MANAGER: ['PBIS_CREATE', 'CONSEQUENCE_CREATE', 'PBIS_TYPE_MANAGE', 'PBIS_VIEW_REPORTS'],
  BEHAVIOR_REPORT_VIEWER: ['PBIS_VIEW_REPORTS'],
  TRACK: ['PBIS_CREATE'],

  CHECKIN_MANAGER: ['CHECKIN_MANAGE', 'CHECKIN_TYPE_MANAGE', 'CHECKIN_VIEW_REPORTS'],
  CHECKIN_REPORT_VIEWER: ['CHECKIN_VIEW_REPORTS'],

  FLEX_MANAGER: ['FLEX_TIME_MANAGE', 'FLEX_TIME_VIEW_REPORTS'],
  FLEX_REPORT_VIEWER: ['FLEX_TIME_VIEW_REPORTS'],

  POINTS_MANAGER: ['POINTS_MANAGE', 'POINTS_ALLOCATE_ALLOWED', 'MANAGE_REWARDS', 'POINTS_VIEW_REPORTS'],
  POINTS_REPORT_VIEWER: ['POINTS_VIEW_REPORTS'],

  ID_MANAGER: ['ADMINISTER_STUDENT_ID'],
};

/** Members of an active list don't get this permission through the setting for their role. */
const LIST_EXCEPTIONS: Partial<Record<MembershipListType, PermissionName>> = {
  NO_GRANT: 'HALL_PASS_CREATE',
  NO_TRACK: 'PBIS_CREATE',
};

/** Returns the permissions of the members of lists with this type. */
export const grantsOfList = (type: MembershipListType): Permission[] =>
  (LIST_GRANTS[type] ?? []).map(name => Permission[name]);

// The office can put them back on a list.
personRoleChanged.on((school, { before, after }) => {
  if (!isStaffRole(before.role) || isStaffRole(after.role)) return;
  takeOffLists(school, after.hash, ({ listType }) => !!LIST_GRANTS[listType!]);
});

/**
 * Returns the permissions that a person has through the school's settings and lists, in addition to
 * those of their role.
 */
export function grantsOf(school: School, { hash, role }: Person): Permission[] {
  const byRoleSetting = ROLE_SETTING_GRANTS.filter(
    ([right]) => roleFromType(role)[right] && roleSettings(school)[role]?.[right],
  );
  const lists = [...membershipLists(school).values()].filter(
    ({ listType, active, members }) =>
      (LIST_GRANTS[listType!] ?? LIST_EXCEPTIONS[listType!]) && active && members.includes(hash),
  );
  const excepted = lists.map(({ listType }) => LIST_EXCEPTIONS[listType!]);
  const bySetting = SETTING_GRANTS.filter(
    ([roles, name, ...switches]) =>
      roles.includes(role) &&
      !excepted.includes(name) &&
      switches.every(key => getSetting(school, key)),
  );
  return [
    ...[...byRoleSetting, ...bySetting].map(([, name]) => Permission[name]),
    ...lists.flatMap(({ listType }) => grantsOfList(listType!)),
  ];
}
