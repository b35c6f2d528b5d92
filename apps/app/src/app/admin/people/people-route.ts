/** The path segments of the people module. */
export const PeopleRoute = {
  ROOT: 'people',
  OVERVIEW: 'overview',
  USER_LISTS: 'user-lists',
  ROSTERING: 'rostering',
  VIEW_PROFILE: 'profile/:hash',
} as const;

/** The path segments of a person's profile. */
export const PeopleViewProfileRoute = {
  PROFILE: 'profile',
  DASHBOARD: 'dashboard',
  BEHAVIOURS: 'behaviours',
  POINTS: 'points',
  FLEXTIME: 'flextime',
  CONTENT: 'content',
  SCHEDULE: 'schedule',
} as const;

const { ROOT } = PeopleRoute;
const { PROFILE, DASHBOARD } = PeopleViewProfileRoute;

/** Returns the link to a tab of a person's profile. */
export const profileLink = (personHash: string, tab: string = DASHBOARD): string[] => [
  '/',
  ROOT,
  PROFILE,
  personHash,
  tab,
];

/** Returns the link to the form above the page, for this person or for a new one. */
export const personFormLink = (personHash?: string): unknown[] => [
  '/',
  { outlets: { o: personHash ? [ROOT, 'update', personHash] : [ROOT, 'add'] } },
];

/** The link to the list of everybody. It also closes what is open above the page. */
export const PEOPLE_LINK = ['/', { outlets: { primary: [ROOT], o: null } }];

/** The link to the import of a list, which also opens above the page. */
export const PEOPLE_IMPORT_LINK = ['/', { outlets: { o: [ROOT, 'create', 'bulk'] } }];
