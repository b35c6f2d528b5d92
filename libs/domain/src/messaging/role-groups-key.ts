/**
 * Identifies a messaging setting by its groups of roles. The order of the groups matters; the order
 * of the roles within a group doesn't.
 */
export const roleGroupsKey = (groups: readonly (readonly string[])[]): string =>
  JSON.stringify(groups.map(group => group.toSorted()));
