/** The segments of the people module. */
export const PeopleRoute = {
  ROOT: 'people',
  OVERVIEW: 'overview',
  USER_LISTS: 'user-lists',
  ROSTERING: 'rostering',
  VIEW_PROFILE: 'profile/:hash',
} as const;

/** The segments of a person's profile. */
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

/** The way to a tab of a person's profile. */
export const profileLink = (personHash: string, tab: string = DASHBOARD): string[] => [
  '/',
  ROOT,
  PROFILE,
  personHash,
  tab,
];

/** The way to the form that lies above the page: of that person, or of a new one. */
export const personFormLink = (personHash?: string): unknown[] => [
  '/',
  { outlets: { o: personHash ? [ROOT, 'update', personHash] : [ROOT, 'add'] } },
];

/** The way to the overview, out of whatever lies above the page. */
export const PEOPLE_OVERVIEW_LINK = [
  '/',
  { outlets: { primary: [ROOT, PeopleRoute.OVERVIEW], o: null } },
];

/** The way to the import of a list, which lies above the page too. */
export const PEOPLE_IMPORT_LINK = ['/', { outlets: { o: [ROOT, 'create', 'bulk'] } }];
