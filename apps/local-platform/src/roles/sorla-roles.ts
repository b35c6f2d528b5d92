import { Permission } from '#domain/role';
import { SorlaRoles } from '#generated/services/sorla_roles';
import { platformService } from '../platform-service.ts';
import { roleSettings } from './roles.ts';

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

export const sorlaRoles = platformService(SorlaRoles, access, school => {
  const settings = roleSettings(school);

  function change({ $typeName, roleType, ...right }: { $typeName: string; roleType: string }) {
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
