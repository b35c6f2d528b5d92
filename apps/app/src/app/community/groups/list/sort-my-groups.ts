import type { GroupRecord } from '#domain/group/group-record.ts';

/** In a district, schools come first, then their groups, and then all others. */
export const sortMyGroups = (groups: readonly GroupRecord[]): GroupRecord[] =>
  groups.toSorted((a, b) => band(a) - band(b));

const band = ({ isParent, parentGroupHash }: GroupRecord) => {
  if (isParent) return 0;
  return parentGroupHash ? 1 : 2;
};
