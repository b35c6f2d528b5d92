/** The route segments of the group screens. */
export const GroupsRoute = {
  ROOT: 'groups',
  MY_LIST: 'my~list',
  LIST: 'list',
  MY_GROUPS_LIST: 'mygroups/list',
  VIEW: 'view',
  GROUP: 'group',
  GROUP_FEED: 'feed',
  GROUP_EVENTS: 'events',
  GROUP_EVENTS_CALENDAR: 'calendar',
  GROUP_EVENTS_SCHEDULE: 'schedule',
  GROUP_FILES: 'files',
  GROUP_POLLS: 'polls',
  GROUP_ABOUT: 'about',
  OVERLAY_NEW: 'new',
  OVERLAY_UPDATE: 'update',
  OVERLAY_MEMBERS: 'members',
  OVERLAY_FILE_UPLOAD: 'file~upload',
  OVERLAY_URL_UPLOAD: 'url~upload',
} as const;

/** The path segments of a group's page, from the root. */
export const groupViewRoute = (groupHash: string): string[] => [
  GroupsRoute.ROOT,
  GroupsRoute.VIEW,
  groupHash,
];
