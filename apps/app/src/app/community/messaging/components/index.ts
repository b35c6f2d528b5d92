export { RoleMessagingSettingsComponent } from '../settings/role-messaging-settings-component.ts';
export { DmListFeedComponent } from '../list/dm-list-feed-component.ts';
