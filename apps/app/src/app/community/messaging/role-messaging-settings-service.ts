/*
 * Loads the role messaging settings of the current Sorla and saves the change of a single switch.
 * A setting carries no ID, so the key derived from its role groups identifies it, both for the
 * saver and for finding the entry to update in the loaded list.
 */
import { Service, inject, resource } from '@angular/core';
import { MessagingSettings } from '#generated/services/messaging_settings';
import { injectSwitchSaver } from '#ui/toggle/inject-switch-saver.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { roleGroupsKey } from '#domain/messaging/role-groups-key.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { MessagingMessages } from './messaging-messages.ts';

type RoleTypeGroups = readonly (readonly string[])[];

export interface RoleMessagingSetting {
  readonly roleTypeGroups: RoleTypeGroups;
  readonly enabled: boolean;
  readonly localeTitle: string;
  readonly immutable: boolean;
}

/** The settings that say which roles may write to which others. */
@Service({ autoProvided: false })
export class RoleMessagingSettingsService {
  private readonly client = grpcClient(MessagingSettings);
  private readonly sorla = inject(SorlaFacade).sorlaInfo;

  readonly roleSettings = resource({
    // The hash isn't sent with the request. It makes the settings load again when the Sorla
    // changes, and nothing loads while it is undefined.
    params: () => this.sorla()?.hash,
    loader: async (): Promise<readonly RoleMessagingSetting[]> =>
      (await this.client.getRoleMessaging({})).setting.map(setting => ({
        roleTypeGroups: setting.roleType.map(({ roleType }) => roleType),
        enabled: setting.enabled,
        localeTitle: setting.localeTitleKey,
        immutable: setting.immutable,
      })),
  });
  /**
   * Must stay below roleSettings, since fields are initialized in order.
   */
  private readonly saveSwitch = injectSwitchSaver(this.roleSettings);

  /** Shows the new value at once, and restores the saved one if the backend refuses it. */
  async setRoleMessagingSettings(groups: RoleTypeGroups, enabled: boolean): Promise<void> {
    const id = roleGroupsKey(groups);
    const change = {
      id,
      active: enabled,
      show: (isOn: boolean) => this.show(id, isOn),
      save: () => {
        // Copies the readonly groups into the nested shape of the request: [['A'], ['B', 'C']]
        // becomes [{ roleType: ['A'] }, { roleType: ['B', 'C'] }].
        const roleType = groups.map(group => ({ roleType: [...group] }));
        return this.client.setRoleMessaging({ roleType, enabled });
      },
    };
    await this.saveSwitch(change, { failed: MessagingMessages.SETTING_NOT_SAVED });
  }

  /**
   * Replaces only the entry with this key. Without a loaded list, the value stays undefined.
   */
  private show(key: string, enabled: boolean): void {
    this.roleSettings.update(settings =>
      settings?.map(one => (roleGroupsKey(one.roleTypeGroups) === key ? { ...one, enabled } : one)),
    );
  }
}
