import { Permission } from '#domain/role/permission.ts';

export const PermissionOverridesMessages = {
  DEFAULT: 'Default',
  ENABLED: 'Enabled',
  DISABLED: 'Disabled',
  LOAD_ERROR: 'The permissions could not be loaded.',
  SAVE_ERROR: 'The permission could not be changed. Please try again.',
} as const;

/** The permissions that the form can offer. Which of them it does depends on the person's role. */
export const OVERRIDE_LABELS: Partial<Record<Permission, string>> = {
  [Permission.CONTENT_SMS_MESSAGE_CREATE]: 'Create text messages',
};
