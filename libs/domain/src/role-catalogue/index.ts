export { badgeRoleNameToSorlaRoleType, roleFromType } from './role-from-type.ts';
export { IDRole, RoleFields, type UserRole } from './user-role.ts';
