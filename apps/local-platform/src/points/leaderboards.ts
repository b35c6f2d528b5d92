import { startOfMonth } from 'date-fns/startOfMonth';
import { clock } from '../clock.ts';
import { groupBy } from '../lists/group-by.ts';
import { displayNameOf } from '../people/person-view.ts';
import { visiblePeople } from '../people/visible-people.ts';
import { type Person, type School, schoolData } from '../school.ts';
import { startOfSchoolYear } from '#domain/date/school-year-of.ts';
import { allEntries, ledger } from './ledger.ts';
import { type PointsEntry, sumPoints } from './points-entry.ts';
import { type Team, activeTeams } from './teams.ts';

export type BoardPeriod = 'month' | 'year';

const lastReset = schoolData(() => ({ time: 0, lastId: 0 }));

/** Restarts the leaderboards. Histories, totals and balances aren't affected. */
export function resetBoards(school: School): void {
  Object.assign(lastReset(school), { time: clock.now().getTime(), lastId: ledger(school).lastId });
}

export function boardEntries(school: School, period: BoardPeriod): PointsEntry[] {
  const { time, lastId } = lastReset(school);
  const start = period === 'month' ? startOfMonth(clock.now()) : startOfSchoolYear(clock.now());
  const from = Math.max(time, start.getTime());
  return allEntries(school).filter(({ id, date }) => id > lastId && date.getTime() >= from);
}

/**
 * Returns the team with the most points first. A team gets its own points and those of its members.
 */
export function rankTeams(teams: readonly Team[], entries: readonly PointsEntry[]) {
  const byRecipient = groupBy(entries, ({ personHash, teamId }) => personHash ?? teamId);
  return teams
    .map(team => ({
      team,
      points: sumPoints([team.id, ...team.members].flatMap(key => byRecipient.get(key) ?? [])),
    }))
    .sort((a, b) => b.points - a.points || a.team.name.localeCompare(b.team.name));
}

/**
 * Returns the person with the most points first. Contains only people with points whom the viewer
 * may see.
 */
export function rankPeople(school: School, viewer: Person, entries: readonly PointsEntry[]) {
  const byPerson = groupBy(entries, ({ personHash }) => personHash);
  const teams = activeTeams(school).map(({ name, members }) => ({ name, has: new Set(members) }));
  return visiblePeople(school, viewer)
    .filter(({ hash, isArchived }) => !isArchived && byPerson.has(hash))
    .map(person => ({
      person,
      name: displayNameOf(person),
      points: sumPoints(byPerson.get(person.hash)),
      teamNames: teams.filter(({ has }) => has.has(person.hash)).map(({ name }) => name),
    }))
    .sort((a, b) => b.points - a.points || a.name.localeCompare(b.name));
}

/** People with the same points have the same rank. 0 means that there is no rank. */
export function rankOf<Row extends { points: number }>(
  rows: readonly Row[],
  isWanted: (row: Row) => boolean,
): number {
  const wanted = rows.find(isWanted);
  return rows.findIndex(({ points }) => points === wanted?.points) + 1;
}
