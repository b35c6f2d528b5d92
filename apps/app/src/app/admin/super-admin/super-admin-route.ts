/** The path segments of the super administrators' area. */
export const SuperAdminRoute = {
  ROOT: 'super-admin',
  PROGRAMS: 'programs',
  BANNERS: 'banners',
  POLL_BACKGROUNDS: 'poll-backgrounds',
  PEOPLE: 'people',
  DEV_AREA: 'dev-area',
} as const;
