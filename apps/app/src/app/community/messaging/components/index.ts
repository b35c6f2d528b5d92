/** @public */
export { ConversationPreviewComponent } from '../list/conversation-preview-component.ts';
export { RoleMessagingSettingsComponent } from '../settings/role-messaging-settings-component.ts';
export { DmListFeedComponent } from '../list/dm-list-feed-component.ts';
