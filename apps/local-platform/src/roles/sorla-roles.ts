/*
 * Serves a school's rights for each role and lets account managers change them, while anybody
 * signed in can read them. The six setters share one function, since each request holds a role
 * type and the right to set. Changes go straight into the objects from `roleSettings`, where
 * `grantsOf` reads them.
 */
import { Code, ConnectError } from '@connectrpc/connect';
import { Permission } from '#domain/role/permission.ts';
import { SorlaRoles } from '#generated/services/sorla_roles';
import { platformService } from '../platform-service.ts';
import { roleSettings, roles } from './roles.ts';

const managers = [Permission.SORLA_ACCOUNT_MANAGE] as const;
const access = {
  getSorlaRoleSettings: 'signed in',
  setFeedPermittableRole: managers,
  setJoinViaCodeRole: managers,
  setGalleryPermittableRole: managers,
  setVideoUploadPermittableRole: managers,
  setCommentPermittableRole: managers,
  setGroupCreatePermittableRole: managers,
} as const;

/** For each right, the flag of roles for which it is fixed. */
const FIXED_BY = {
  feedPermittable: 'immutableFeedPermittable',
  galleryPermittable: 'immutableGalleryPermittable',
  videoUploadPermittable: 'immutableVideoUploadPermittable',
  commentPermittable: 'immutableCommentPermittable',
  groupCreatePermittable: 'immutableGroupCreatePermittable',
} as const;

export const sorlaRoles = platformService(SorlaRoles, access, school => {
  const settings = roleSettings(school);

  // `$typeName` is taken out with the role type, so that `right` holds only settings and
  // `Object.assign` can't put the request's type name on the setting.
  function change({ $typeName, roleType, ...right }: { $typeName: string; roleType: string }) {
    const role = roles(school).find(({ type }) => type === roleType);
    // `joinViaCode` has no entry in `FIXED_BY`, so it is never refused here.
    if (Object.entries(FIXED_BY).some(([name, flag]) => name in right && role?.[flag])) {
      throw new ConnectError('This right of the role is fixed', Code.PermissionDenied);
    }
    const setting = settings[roleType];
    if (setting) Object.assign(setting, right);
    return {};
  }
  return {
    getSorlaRoleSettings: () => ({ settings }),
    setFeedPermittableRole: change,
    setJoinViaCodeRole: change,
    setGalleryPermittableRole: change,
    setVideoUploadPermittableRole: change,
    setCommentPermittableRole: change,
    setGroupCreatePermittableRole: change,
  };
});
