import { GroupNotificationAction } from '#domain/group/group-constants.ts';
import { escapeHtml } from '../escape-html.ts';
import type { SchoolGroup } from './school-group.ts';

/**
 * Creates the notification that marks a group's card until the person opens the group. `body` is
 * HTML.
 */
export const groupContentNotice = (
  { hash, name }: SchoolGroup,
  body: string,
  action: number = GroupNotificationAction.FEED,
) => ({
  title: `New in ${escapeHtml(name)}`,
  body,
  iconUrl: 'sl-group-menu',
  iconColor: '2f5e8c',
  action: { case: 'actionGroupContent' as const, value: { groupHash: hash, action } },
});
