/** Identifies a messaging setting by its groups. Their order matters; that of the roles in one does not. */
export const roleGroupsKey = (groups: readonly (readonly string[])[]): string =>
  JSON.stringify(groups.map(group => group.toSorted()));
