/* eslint-disable @typescript-eslint/no-unsafe-enum-assignment -- the shared enumerations have the wire's numbers */
import { create } from '@bufbuild/protobuf';
import { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import { roleFromType } from '#domain/role-catalogue/role-from-type.ts';
import {
  immutableCommentRoles,
  immutableGroupCreateRoles,
  rolePolicies,
} from '#domain/role-policy/role-policy.ts';
import { RoleSchema, SorlaRoleSettingSchema } from '#generated/role';
import { schoolData } from '../school.ts';
import { sorlaSettings } from '../sorla/sorla-settings.ts';

/**
 * `roleSettings` narrows this further: joining by code starts switched on only for those of these
 * roles that aren't administrators.
 */
const joinable: readonly SorlaRoleType[] = [
  SorlaRoleType.TEACHER,
  SorlaRoleType.STAFF,
  SorlaRoleType.STUDENT,
  SorlaRoleType.PARENT,
];

/** The roles that a school can assign, and the rights that are fixed for them. */
export const roles = schoolData(school =>
  rolePolicies[sorlaSettings(school).sorlaType].availableRoles.map(describe),
);

/**
 * Runs as the callback of `map`, so `index` is the place in the policy's list: the first role gets
 * the id 1. Reordering `availableRoles` changes the ids, whereas `type` stays the same and is what
 * the settings are keyed by.
 */
function describe(roleType: SorlaRoleType, index: number) {
  const { displayNameFormat, roleFields = 0, ...role } = roleFromType(roleType);
  // One list decides five flags: feed, group feed, gallery, video upload and comment. Managing
  // programs is fixed for the owner alone, and creating groups has a list of its own.
  const hasFixedRights = immutableCommentRoles.includes(roleType);
  return create(RoleSchema, {
    id: index + 1,
    type: roleType,
    displaynameformat: displayNameFormat,
    rolefields: roleFields,
    name: role.name,
    iconColor: role.iconColor,
    capabilitiesDescription: role.capabilitiesDescription,
    admin: role.admin,
    joinViaCodeApplicable: joinable.includes(roleType),
    feedPermittable: role.feedPermittable,
    galleryPermittable: role.galleryPermittable,
    videoUploadPermittable: role.videoUploadPermittable,
    programManagePermittable: role.programManagePermittable,
    commentPermittable: role.commentPermittable,
    groupCreatePermittable: role.groupCreatePermittable,
    immutableFeedPermittable: hasFixedRights,
    immutableGroupFeedPermittable: hasFixedRights,
    immutableGalleryPermittable: hasFixedRights,
    immutableVideoUploadPermittable: hasFixedRights,
    immutableProgramManagePermittable: roleType === SorlaRoleType.OWNER,
    immutableCommentPermittable: hasFixedRights,
    immutableGroupCreatePermittable: immutableGroupCreateRoles.includes(roleType),
  });
}

/** The rights that the school has given to each role. */
export const roleSettings = schoolData(school => {
  // Video upload starts from the policy for this type of school, not from the role's own flag, so
  // a role that may be given the right can still start without it.
  const { defaultVideoUploadRoleTypes } = rolePolicies[sorlaSettings(school).sorlaType];
  // Keyed by role type, with entries only for roles that the school can assign, so a lookup may
  // give undefined. The feed starts on only for administrators who can have it, and joining by
  // code only for others: a joinable role that isn't an administrator starts with `joinViaCode`
  // true and `feedPermittable` false. Creating groups starts on exactly where it is fixed. The
  // setters in sorla-roles.ts change these objects in place.
  return Object.fromEntries(
    roles(school).map(role => [
      role.type,
      create(SorlaRoleSettingSchema, {
        feedPermittable: role.feedPermittable && role.admin,
        joinViaCode: role.joinViaCodeApplicable && !role.admin,
        galleryPermittable: role.galleryPermittable,
        videoUploadPermittable: defaultVideoUploadRoleTypes.some(type => type === role.type),
        commentPermittable: role.commentPermittable,
        groupCreatePermittable: role.immutableGroupCreatePermittable,
      }),
    ]),
  );
});
