/*
 * Makes up the points that a school starts with. `seedAwards` draws people, reasons and times from
 * a random source keyed by the school's seeded name, and `redemptions.ts` builds its purchases on
 * the same list. Draws follow one another from that source, so adding, removing or reordering one
 * changes the data that comes after it. `createSchoolTimes` is shared with the redemptions, and
 * takes the caller's random source for that reason.
 */
import { isWeekend } from 'date-fns/isWeekend';
import { startOfDay } from 'date-fns/startOfDay';
import { subDays } from 'date-fns/subDays';
import type { PointsHistoryType } from '#domain/points/points-history-type.ts';
import type { Person, School } from '../school.ts';
import { type Random, createRandom } from '../seed/create-random.ts';
import { schoolYearOf } from '#domain/date/school-year-of.ts';
import { FIRST_SEEDED_LIST_ID } from '../user-lists/list-ids.ts';
import type { Award } from './points-entry.ts';
import { allTeams } from './teams.ts';

type SeededAward = Award & { readonly date: Date };

const MINUTE = 60_000;
/**
 * Counted in school days, so it spans about three weeks.
 */
const RECENT_DAYS = 15;

// prettier-ignore
const BY_STAFF: readonly (readonly [PointsHistoryType, number, string])[] = [
  ['PRAISE', 10, 'Helping others'], ['PRAISE', 5, 'Ready to learn'], ['PRAISE', 15, 'Leadership'],
  ['CUSTOM', 25, 'Science fair volunteer'], ['CUSTOM', 20, 'Perfect attendance'],
  ['CUSTOM', 50, 'Reading marathon'], ['CUSTOM', -5, 'Points entered twice'],
  ['GUIDANCE', -5, 'Phone in class'], ['CONSEQUENCE', -10, 'Lunch detention'],
];
// prettier-ignore
const BY_SYSTEM: typeof BY_STAFF = [
  ['CHECKIN', 5, 'Library'], ['EVENT_CHECKIN', 20, 'School concert'], ['POLL_RESPONSE', 5, 'Lunch poll'],
  ['IMAGE_CHALLENGE_RESPONSE', 15, 'Spirit week photo'], ['TEXT_CHALLENGE_RESPONSE', 10, 'Six-word story'],
];
const TEAM_REASONS = ['Sports day', 'Tidiest corridor', 'Quiz afternoon', 'Food drive'];

/**
 * The people who existed at the start. The seed data is created on first use, which may be much
 * later.
 */
const seededPeople = (school: School, ...roles: Person['role'][]): Person[] =>
  [...school.people.values()].filter(
    ({ role, joined }) => roles.includes(role) && joined < school.seededAt,
  );

/**
 * Returns a function for random times during lessons in this school year or the last one. Recent
 * times are more frequent.
 */
export function createSchoolTimes({ seededAt }: School, random: Random): () => Date {
  // Months count from 0, so this is September 1 of the previous school year.
  const first = new Date(schoolYearOf(seededAt) - 1, 8, 1);
  const days: number[] = [];
  // Runs backwards from the day before the seeding, so the newest days are at the front of the
  // list and nothing lies in the future.
  for (let day = subDays(startOfDay(seededAt), 1); day >= first; day = subDays(day, 1)) {
    if (!isWeekend(day)) days.push(day.getTime());
  }
  return () => {
    // Three times out of four any day can come up, otherwise one of the newest 15.
    const day = days[random.below(random.below(4) ? days.length : RECENT_DAYS)]!;
    // Adds 480 to 899 minutes to midnight, which gives times from 8:00 to 14:59.
    return new Date(day + (8 * 60 + random.below(7 * 60)) * MINUTE);
  };
}

/** Returns the points of two school years, with every type. The oldest come first. */
export function seedAwards(school: School): SeededAward[] {
  const random = createRandom(`${school.seededName} points`);
  const someTime = createSchoolTimes(school, random);
  const staff = seededPeople(school, 'TEACHER', 'OWNER').map(({ hash }) => hash);
  const students = seededPeople(school, 'STUDENT', 'STUDENT_LEADER');
  const kinds = [...BY_STAFF, ...BY_SYSTEM];

  // The default is evaluated on each call, so every award draws its own kind.
  const toStudent = (personHash: string, kind = random.pick(kinds)): SeededAward => {
    const [type, points, reason] = kind;
    // Compares by identity, so `kind` must be an element of the lists above and not a copy. Awards
    // by the system have no issuer.
    const issuedBy = BY_STAFF.includes(kind) ? random.pick(staff) : undefined;
    return { personHash, type, points, reason, issuedBy, date: someTime() };
  };
  const toTeam = (teamId: number): SeededAward => ({
    teamId,
    type: 'CUSTOM',
    points: 25 * (1 + random.below(6)),
    reason: random.pick(TEAM_REASONS),
    issuedBy: random.pick(staff),
    date: someTime(),
  });

  // Takes the last student out before the others get their awards. This student gets a single
  // award, the last of `BY_STAFF`, and so starts at -10 points.
  const inDebt = students.pop();
  const teams = allTeams(school).filter(({ id }) => id < FIRST_SEEDED_LIST_ID.class);
  // Each other student gets 10 to 21 awards and each team 16, of 25 to 150 points.
  return [
    ...students.flatMap(({ hash }) =>
      Array.from({ length: 10 + random.below(12) }, () => toStudent(hash)),
    ),
    ...(inDebt ? [toStudent(inDebt.hash, BY_STAFF.at(-1))] : []),
    ...teams.flatMap(({ id }) => Array.from({ length: 16 }, () => toTeam(id))),
  ].sort((a, b) => a.date.getTime() - b.date.getTime());
}
