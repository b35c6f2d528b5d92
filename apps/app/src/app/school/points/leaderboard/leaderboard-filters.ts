import type { ValueOf } from '#domain/type/value-of.ts';

// The values are the names of flags in the requests.

export const LeaderboardType = { TEAMS: 'team', USERS: 'person' } as const;
export type LeaderboardType = ValueOf<typeof LeaderboardType>;

export const LeaderboardTimeFilter = { MONTHLY: 'month', YEARLY: 'year' } as const;
export type LeaderboardTimeFilter = ValueOf<typeof LeaderboardTimeFilter>;
