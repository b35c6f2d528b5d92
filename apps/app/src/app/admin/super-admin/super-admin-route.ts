/** The segments of the super administrator's area. */
export const SuperAdminRoute = {
  ROOT: 'super-admin',
  PROGRAMS: 'programs',
  BANNERS: 'banners',
  POLL_BACKGROUNDS: 'poll-backgrounds',
  PEOPLE: 'people',
  DEV_AREA: 'dev-area',
} as const;
