/** The texts of the cards that several dashboards use. */
export const ToolsDashboardMessages = {
  VIEW_ID: 'View ID',
  // The grade is inserted as it comes: '9' gives "Grade 9".
  GRADE: (grade: string) => `Grade ${grade}`,
  USAGE_STATS: 'Usage Stats',
  PERIOD: 'Period',
  FILTER_7_DAYS: 'Last 7 days',
  FILTER_30_DAYS: 'Last 30 days',
  PASSES_LOAD_ERROR: 'Failed to load the hall passes',
  STATS_LOAD_ERROR: 'Failed to load your stats',
  USAGE_LOAD_ERROR: 'Failed to load the usage stats',
  SCHEDULE_LOAD_ERROR: 'Failed to load your schedule',
  HALL_PASS_CREATE: 'Create hall pass',
} as const;

/**
 * The fixed set of keys lets one kind of card take any of these text objects, and a missing key
 * fails to compile.
 */
export type TilesCardMessages = Readonly<
  Record<
    'TITLE' | 'SEE_ALL_LABEL' | 'EMPTY_STATE_TITLE' | 'EMPTY_STATE_SUBTITLE' | 'LOAD_ERROR',
    string
  >
>;

/**
 * Speaks to the owner of the stickers. The profile texts start from this object, so a change here
 * reaches them too unless they replace the key.
 */
export const StickersCardMessages: TilesCardMessages = {
  TITLE: 'My Stickers',
  SEE_ALL_LABEL: 'See all',
  EMPTY_STATE_TITLE: "You don't have any stickers yet",
  EMPTY_STATE_SUBTITLE: 'Assigned stickers will be visible here',
  LOAD_ERROR: 'There was an error loading stickers',
};

/** The texts in the profile of another person. */
export const ProfileStickersMessages: TilesCardMessages = {
  ...StickersCardMessages,
  TITLE: 'Stickers',
  EMPTY_STATE_TITLE: 'No stickers yet',
};

export const GroupsCardMessages: TilesCardMessages = {
  TITLE: 'My Groups',
  SEE_ALL_LABEL: 'See all',
  EMPTY_STATE_TITLE: "You aren't a member of any groups yet",
  EMPTY_STATE_SUBTITLE: "Groups you're a member of will be visible here",
  LOAD_ERROR: 'There was an error loading groups',
};

/**
 * The spread must come first, or it would undo the replacements. The subtitle is replaced as well,
 * unlike for stickers, because the one for groups says "you".
 */
export const ProfileGroupsMessages: TilesCardMessages = {
  ...GroupsCardMessages,
  TITLE: 'Groups',
  EMPTY_STATE_TITLE: 'No groups yet',
  EMPTY_STATE_SUBTITLE: 'Groups this person is a member of will be visible here',
};

/**
 * Has keys of its own, so it can't be passed where `TilesCardMessages` is expected.
 */
export const ResourcesCardMessages = {
  CARD_HEADER: 'Resources',
  QUICKSTART_TITLE: 'My Class quick start',
  EXTRA_RESOURCES_TITLE: 'Teacher resources',
} as const;
