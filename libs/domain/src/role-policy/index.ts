export {
  getAssignableRoles,
  getAvailableRolesWithPermission,
  getSorlaRolesFilteredForUserRole,
  immutableCommentRoles,
  immutableGroupCreateRoles,
  maxAvailableRole,
  rolePolicies,
} from './role-policy.ts';
