import type { DisplayNameFormat } from '../display-name/display-name-format.ts';
import type { Permission } from '../role/permission.ts';
import type { SorlaRoleType } from '../role/sorla-role-type.ts';
import type { SorlaSettingKey } from '../setting/sorla-setting-key.ts';
import type { ValueOf } from '../type/value-of.ts';

/** The extra fields that the forms ask of a person with the role. */
export const RoleFields = { NONE: 0, GRAD: 1, STUDENT: 2, GRAD_STUDENT: 3 } as const;
export type RoleFields = ValueOf<typeof RoleFields>;

/** What a digital ID card calls its holder. */
export const IDRole = { PARENT: 'PARENT', STUDENT: 'STUDENT' } as const;
export type IDRole = ValueOf<typeof IDRole>;

/** What holds for a role in every Sorla. */
export interface UserRole {
  /** Absent where only the backend knows the role. */
  readonly roleType?: SorlaRoleType;
  readonly name: string;
  readonly displayNameFormat: DisplayNameFormat;
  readonly iconUrl: string;
  readonly iconColor: string;
  /** What members may share, in words. */
  readonly capabilitiesDescription: string;

  // The rights that a Sorla can give the role.
  readonly feedPermittable: boolean;
  readonly galleryPermittable: boolean;
  readonly groupFeedPermittable: boolean;
  readonly programManagePermittable: boolean;
  readonly videoUploadPermittable: boolean;
  readonly commentPermittable: boolean;
  readonly groupCreatePermittable: boolean;

  readonly admin: boolean;
  readonly requiredFeatures: readonly SorlaSettingKey[];
  readonly sendToMailChimp: boolean;
  readonly permissions: readonly Permission[];
  /** The permissions that can be given to, or taken from, a single person. */
  readonly overridablePermissions: readonly Permission[];
  readonly roleFields?: RoleFields;
  readonly IDRole?: IDRole;
}
