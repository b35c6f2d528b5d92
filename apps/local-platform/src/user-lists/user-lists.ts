import { subDays } from 'date-fns/subDays';
import { isSyncedTerm } from '#domain/schedule/term-dates.ts';
import { groupBy } from '../lists/group-by.ts';
import { membershipLists } from '../membership-list/membership-lists.ts';
import { peopleAtStart } from '../people/people-at-start.ts';
import { type Person, type School, schoolData } from '../school.ts';
import { classes } from '../my-class/classes.ts';
import { createRandom } from '../seed/create-random.ts';
import { timetable } from '../schedules/timetable.ts';
import { FIRST_SEEDED_LIST_ID, TRIP_MANAGERS_ID } from './list-ids.ts';

/** A list of people that somebody has created, or a class from the timetable. */
export interface UserListRecord {
  readonly id: number;
  readonly creatorHash: string;
  readonly created: Date;
  /** The ID of the class in the SIS. The SIS determines the members of such a list. */
  readonly sourcedId: string;
  readonly termSourceIds: string[];
  readonly periodSourceIds: string[];
  updated: Date;
  uuid: string;
  title: string;
  description: string;
  location: string;
  public: boolean;
  active: boolean;
  isHomeroom: boolean;
  /** The membership list of the people who may change the list, in addition to its owner. */
  managerListId: number;
  memberHashes: readonly string[];
}

/** The default values of a list. */
export const BLANK_USER_LIST = {
  sourcedId: '',
  termSourceIds: [],
  periodSourceIds: [],
  uuid: '',
  description: '',
  location: '',
  public: true,
  active: true,
  isHomeroom: false,
  managerListId: 0,
  memberHashes: [],
} satisfies Partial<UserListRecord>;

const CLUBS: readonly (Partial<UserListRecord> & { title: string; owner?: 'TEACHER' })[] = [
  { title: 'Orchestra trip', managerListId: TRIP_MANAGERS_ID },
  { title: 'Chess club', location: 'Library' },
  { title: 'Robotics', location: '110' },
  { title: 'Track team', location: 'Gym' },
  { title: 'Yearbook', public: false },
  { title: 'Stage crew' },
  { title: 'Reading group', owner: 'TEACHER', public: false },
  { title: 'Science fair', owner: 'TEACHER', active: false },
];

/**
 * The students of the choir. They have passes of every state, two of them may not meet, two have
 * the same last name, and some have no photo.
 */
function choirOf(school: School, students: readonly Person[]): string[] {
  const noParty = [...membershipLists(school).values()].find(one => one.listType === 'NO_PARTY');
  const namesakes = [...groupBy(students, ({ lastName }) => lastName).values()].find(
    ({ length }) => length > 1,
  );
  const singers = [
    ...students.slice(0, 13),
    ...(namesakes?.slice(0, 2) ?? []),
    ...students.filter(({ photoFilename }) => !photoFilename).slice(0, 3),
    ...students.slice(40, 50),
  ];
  const apart = noParty?.members.slice(0, 2) ?? [];
  return [...new Set([...singers.map(({ hash }) => hash), ...apart])];
}

export const userLists = schoolData((school): UserListRecord[] => {
  const random = createRandom(`${school.seededName} lists`);
  const people = peopleAtStart(school);
  const students = people.filter(({ grade }) => grade);
  if (school.isNew || !students.length) return [];
  const terms = timetable(school).terms.filter(isSyncedTerm);
  const created = subDays(school.seededAt, 90);

  const clubs = CLUBS.map(({ owner = 'OWNER', ...club }, index) => ({
    ...club,
    id: FIRST_SEEDED_LIST_ID.club + index,
    creatorHash: people.find(({ role }) => role === owner)?.hash ?? '',
    updated: subDays(school.seededAt, 2 + index * 9),
    memberHashes: [
      ...new Set(Array.from({ length: 11 + index * 3 }, () => random.pick(students).hash)),
    ],
  }));
  const choir = {
    id: FIRST_SEEDED_LIST_ID.club + clubs.length,
    title: 'Concert choir',
    location: 'Auditorium',
    creatorHash: people.find(({ role }) => role === 'TEACHER')?.hash ?? '',
    updated: created,
    memberHashes: choirOf(
      school,
      students.filter(({ role }) => role !== 'READ_ONLY'),
    ),
  };
  const sections = classes(school).map(
    ({ id, name, period, location, teacherHash, studentHashes }, position) => ({
      id,
      title: `${name}, period ${period}`,
      uuid: String(70_401 + position),
      sourcedId: `class-${id}`,
      // Art takes place in only one term.
      termSourceIds: terms
        .filter((_, index) => !name.startsWith('Art') || index === id % terms.length)
        .map(({ sourcedId }) => sourcedId),
      periodSourceIds: [period],
      location,
      creatorHash: teacherHash,
      updated: subDays(school.seededAt, 1),
      isHomeroom: period === '1',
      memberHashes: studentHashes,
    }),
  );
  return [...clubs, choir, ...sections].map(list => ({ ...BLANK_USER_LIST, created, ...list }));
});
