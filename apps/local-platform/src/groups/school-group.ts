import type { GroupInputs } from '#generated/group';
import type { SharedFile } from '../files/shared-file.ts';

export type Rank = 'OWNER' | 'MEMBER' | 'PENDING';

export interface SchoolGroup {
  readonly hash: string;
  /** True for a school of a district. */
  readonly isParent: boolean;
  name: string;
  description: string;
  isPrivate: boolean;
  parentGroupHash: string;
  categoryId: number;
  banner: GroupInputs['banner'];
  allowedRoleTypes: string[];
  allowedCommentingRoleTypes: string[];
  ownerHash: string;
  /** The hashes of the members. Read and change them through `rankOf` and `setRank`. */
  readonly members: Set<string>;
  readonly pending: Set<string>;
  files: readonly SharedFile[];
}

export const newGroup = (
  fields: Partial<SchoolGroup> & Pick<SchoolGroup, 'hash' | 'name' | 'ownerHash'>,
): SchoolGroup => ({
  isParent: false,
  description: '',
  isPrivate: false,
  parentGroupHash: '',
  categoryId: 0,
  banner: { case: undefined },
  allowedRoleTypes: [],
  allowedCommentingRoleTypes: [],
  members: new Set(),
  pending: new Set(),
  files: [],
  ...fields,
});
