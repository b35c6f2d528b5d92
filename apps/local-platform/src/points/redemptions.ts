/*
 * Records which rewards people have bought and works out what they can still spend. A balance
 * isn't stored: `redeemablePoints` sums the ledger and the redemptions on each call, so adding or
 * deleting a record on either side is enough to change it. The seeded purchases are derived from
 * the seeded awards. Importing the module also registers the two counters and the cleanup after a
 * person is deleted.
 */
import { groupBy } from '../lists/group-by.ts';
import { personDeleted } from '../people/people-events.ts';
import { type School, schoolData } from '../school.ts';
import { createRandom } from '../seed/create-random.ts';
import { defineCounter, defineStudentCounter } from '../stats/counters.ts';
import { allEntries } from './ledger.ts';
import { sumPoints } from './points-entry.ts';
import { type Reward, rewards } from './rewards.ts';
import { createSchoolTimes, seedAwards } from './seed-awards.ts';
import { allTeams } from './teams.ts';

/** One unit of a reward that a person has bought. */
export interface Redemption {
  readonly id: number;
  readonly personHash: string;
  /** The reward as it was then, so that later changes don't affect the record. */
  readonly reward: Reward;
  readonly points: number;
  readonly date: Date;
}

/**
 * An upper limit. There are fewer if not enough people can afford something.
 */
const SEEDED_REDEMPTIONS = 60;

export const redemptions = schoolData(school => {
  let lastId = 0;
  const byId = new Map<number, Redemption>();
  const add = (personHash: string, reward: Reward, date: Date) => {
    // The key is evaluated first and raises `lastId`, so the key and the `id` inside the record
    // are the same number.
    byId.set(++lastId, { id: lastId, personHash, reward, points: reward.pointCost, date });
  };

  const random = createRandom(`${school.seededName} redemptions`);
  const someTime = createSchoolTimes(school, random);
  const catalogue = [...rewards(school).byId.values()];
  // Each person gets at most one seeded purchase. Awards to teams have no person and are skipped
  // below.
  for (const [hash, earned] of groupBy(seedAwards(school), ({ personHash }) => personHash)) {
    if (byId.size === SEEDED_REDEMPTIONS) break;
    // Spends no more than half of what was earned: with 120 points, rewards up to 60 qualify.
    // Inactive rewards count as well.
    const affordable = catalogue.filter(({ pointCost }) => pointCost <= sumPoints(earned) / 2);
    if (hash && affordable.length) add(hash, random.pick(affordable), someTime());
  }
  return { byId, add };
});

export const allRedemptions = (school: School): Redemption[] => [
  ...redemptions(school).byId.values(),
];

/**
 * Earned minus redeemed points. It can be negative if points were removed after they were spent.
 */
export function redeemablePoints(school: School, hash: string): number {
  // Fits ledger entries and redemptions alike. Team entries have no `personHash` and so never
  // match.
  const isOwn = ({ personHash }: { personHash?: string | undefined }) => personHash === hash;
  return (
    sumPoints(allEntries(school).filter(isOwn)) - sumPoints(allRedemptions(school).filter(isOwn))
  );
}

personDeleted.on((school, { hash }) => {
  // Loops over a copy, so deleting from the map meanwhile is fine.
  for (const { id, personHash } of allRedemptions(school)) {
    if (personHash === hash) redemptions(school).byId.delete(id);
  }
});

// Leaves out deleted teams, like the points history.
defineCounter('pointCount', school => {
  const teams = new Set(allTeams(school).map(({ id }) => id));
  // Entries without a team stay. Only those that name a team that no longer exists are dropped.
  return allEntries(school)
    .filter(({ teamId }) => !teamId || teams.has(teamId))
    .map(({ date, personHash, points }) => ({ time: date, personHash, amount: points }));
});

defineStudentCounter('redeemablePointCount', (school, { hash }) => redeemablePoints(school, hash));
