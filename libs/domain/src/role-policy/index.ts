export {
  getAssignableRoles,
  getAvailableRolesWithPermission,
  getSorlaRolesFilteredForUserRole,
  immutableCommentRoles,
  immutableGroupCreateRoles,
  maxAvailableRole,
  mayDeleteOwnAccount,
  rolePolicies,
} from './role-policy.ts';
