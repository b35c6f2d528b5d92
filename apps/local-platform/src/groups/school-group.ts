import type { GroupInputs } from '#generated/group';

export type Rank = 'OWNER' | 'MEMBER' | 'PENDING';

export interface GroupFile {
  readonly hash: string;
  readonly name: string;
  /** An upload has an asset path, a link has a URL. */
  readonly assetPath: string;
  readonly url: string;
  readonly addedAt: Date;
  readonly authorHash: string;
}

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
  /** Person hashes. Read and change them through `rankOf` and `setRank`. */
  readonly members: Set<string>;
  readonly pending: Set<string>;
  files: GroupFile[];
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
