/*
 * Shows which groups of roles may write to each other and lets account managers switch a pair on
 * or off. Both calls use the `roleSettings` that `mayMessage` reads, so a change applies from the
 * next check on.
 */
import { Code, ConnectError } from '@connectrpc/connect';
import { roleGroupsKey } from '#domain/messaging/role-groups-key.ts';
import { Permission } from '#domain/role/permission.ts';
import { MessagingSettings } from '#generated/services/messaging_settings';
import { platformService } from '../platform-service.ts';
import { roleSettings } from './may-message.ts';

const access = {
  getRoleMessaging: 'signed in',
  setRoleMessaging: [Permission.SORLA_ACCOUNT_MANAGE],
} as const;

export const messagingSettings = platformService(MessagingSettings, access, school => ({
  getRoleMessaging: () => ({
    setting: roleSettings(school).map(({ title, groups, enabled, immutable = false }) => ({
      roleType: groups.map(group => ({ roleType: [...group] })),
      localeTitleKey: title,
      enabled,
      immutable,
    })),
  }),

  setRoleMessaging({ roleType, enabled }) {
    // Settings have no ID. The client names one by sending back its two groups of roles.
    const key = roleGroupsKey(roleType.map(group => group.roleType));
    const setting = roleSettings(school).find(({ groups }) => roleGroupsKey(groups) === key);
    if (!setting) throw new ConnectError('There is no such setting', Code.NotFound);
    if (setting.immutable) {
      throw new ConnectError('This setting cannot be changed', Code.FailedPrecondition);
    }
    // Changed in place, because the stored settings are the only copy.
    setting.enabled = enabled;
    return {};
  },
}));
