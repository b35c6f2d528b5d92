export const GroupRoleConstants = {
  /** The pseudo-role "Group Owner" in a group's role lists. */
  GROUP_OWNER: 'GROUP_OWNER',
} as const;

/** The page that a notification about a group opens, by the `action` in its message. */
export const GroupNotificationAction = { FEED: 0, MEMBERS: 1 } as const;

/** The `type` of the categories that groups are filed under. */
export const GROUP_CATEGORY_TYPE = 'SORLA_GROUP';

/** Restart this name through `StreamManager` to reload the groups. */
export const GROUPS_CHANGED = 'Groups';
