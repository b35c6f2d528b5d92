import { GroupRoleConstants } from '#domain/group/group-constants.ts';
import type { GroupRecord } from '#domain/group/group-record.ts';
import type { RoleInfo } from '#app/session/roles/role-info.ts';
import type { GroupFormInputs } from '#app/shared/group-data/groups-service.ts';

/** The values of the form. A group has either a library banner or an uploaded one. */
export interface GroupFormModel {
  readonly groupName: string;
  readonly groupDescription: string;
  readonly groupPrivate: boolean;
  readonly groupCategoryId: number | null;
  readonly groupBannerHash: string;
  readonly groupBannerAsset: string;
  /** The hash of the school, or an empty text. */
  readonly parentGroup: string;
  readonly allowedGroupRolesTypes: readonly string[];
  readonly allowedCommentingRolesTypes: readonly string[];
  /** A new group belongs to its creator. */
  readonly ownerPersonHash: string;
}

/** The roles that may initially post to a new group, in addition to those that always may. */
const POSTING_ROLES: readonly string[] = [
  'OWNER',
  'MANAGER',
  'TEACHER',
  'STAFF',
  'DISTRICT_MANAGER',
];

const typesOf = (roles: readonly RoleInfo[]) => roles.map(({ roleType }) => roleType);

export const newGroupModel = (
  roles: readonly RoleInfo[] = [],
  parentGroup = '',
  ownerPersonHash = '',
): GroupFormModel => ({
  groupName: '',
  groupDescription: '',
  groupPrivate: false,
  groupCategoryId: null,
  groupBannerHash: '',
  groupBannerAsset: '',
  parentGroup,
  allowedGroupRolesTypes: [
    GroupRoleConstants.GROUP_OWNER,
    ...typesOf(
      roles.filter(
        role => role.immutableGroupFeedPermittable || POSTING_ROLES.includes(role.roleType),
      ),
    ),
  ],
  allowedCommentingRolesTypes: typesOf(roles.filter(role => role.commentPermittable)),
  ownerPersonHash,
});

export const toGroupModel = (group: GroupRecord, ownerPersonHash: string): GroupFormModel => ({
  groupName: group.name,
  groupDescription: group.description,
  groupPrivate: group.isPrivate,
  groupCategoryId: group.categoryId || null,
  groupBannerHash: group.bannerHash ?? '',
  groupBannerAsset: group.bannerAsset ?? '',
  parentGroup: group.parentGroupHash,
  allowedGroupRolesTypes: group.allowedRoleTypes,
  allowedCommentingRolesTypes: group.allowedCommentingRoleTypes,
  ownerPersonHash,
});

export const toGroupInputs = (model: GroupFormModel): GroupFormInputs => ({
  name: model.groupName.trim(),
  description: model.groupDescription,
  private: model.groupPrivate,
  categoryId: model.groupCategoryId ?? 0,
  banner: model.groupBannerAsset
    ? { case: 'bannerAsset', value: model.groupBannerAsset }
    : { case: 'bannerHash', value: model.groupBannerHash },
  parentGroupHash: model.parentGroup,
  allowedRoleTypes: [...model.allowedGroupRolesTypes],
  allowedCommentingRoleTypes: [...model.allowedCommentingRolesTypes],
  ownerPersonHash: model.ownerPersonHash,
});
