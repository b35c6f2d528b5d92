import { MembershipListFlag } from '#domain/membership-list/membership-list-flag.ts';
import type { MembershipListRecord } from '#domain/membership-list/membership-list-record.ts';
import { peopleAtStart } from '../people/people-at-start.ts';
import { personDeleted } from '../people/people-events.ts';
import { isMember } from '../region.ts';
import { schoolEvent } from '../school-event.ts';
import { type School, schoolData } from '../school.ts';
import { createRandom } from '../seed/create-random.ts';
import { DEMO_STUDENT } from '../seed/demo-student.ts';
import {
  FIRST_SEEDED_LIST_ID,
  FLEX_TEACHERS_ID,
  TRIP_MANAGERS_ID,
} from '../user-lists/list-ids.ts';

export interface StoredMembershipList extends Omit<
  MembershipListRecord,
  'memberCount' | 'bannerImage'
> {
  readonly creatorHash: string;
}

const { FLEX_TIME_ENABLED, HALL_PASS_ENABLED } = MembershipListFlag;

/** The demo student is on these lists. */
const LISTS_OF_DEMO_STUDENT = ['Honor roll', 'Bus rider', 'No Access'];

/** The lists, each with the number of its members. */
// prettier-ignore
const SEEDED: readonly [number, Partial<StoredMembershipList>][] = [
  [32, { listType: 'STICKER', name: 'Honor roll', bannerHash: 'star', priority: 1 }],
  [60, { listType: 'STICKER', name: 'Bus rider', bannerHash: 'bus', priority: 2 }],
  [18, { listType: 'STICKER', name: 'Band', bannerHash: 'note', priority: 3, active: false }],
  [2, { listType: 'NO_ACCESS', name: 'No Access' }],
  [3, { listType: 'NO_PARTY', name: 'East wing', flags: [HALL_PASS_ENABLED] }],
  [2, { listType: 'NO_PARTY', name: 'Lunch table', flags: [HALL_PASS_ENABLED, FLEX_TIME_ENABLED] }],
  [2, { listType: 'NO_PASS', name: 'No Pass List' }],
  [0, { listType: 'NO_GRANT', name: 'No Grant List' }],
  [4, { listType: 'ONE_PASS', name: 'One Pass List' }],
  [6, { listType: 'TWO_PASS', name: 'Two Pass List' }],
  [40, { listType: 'SCHOOL_TEAM', name: 'Falcons', color: '#1669F1' }],
  [40, { listType: 'SCHOOL_TEAM', name: 'Foxes', color: '#FF6D01' }],
  [40, { listType: 'SCHOOL_TEAM', name: 'Otters', color: '#1CB445' }],
  [40, { listType: 'SCHOOL_TEAM', name: 'Herons' }],
  [12, { listType: 'SCHOOL_TEAM', name: 'Badgers', color: '#7126EB', active: false }],
];

/** The stickers of the owner and of this many teachers. */
const STAFF_STICKERS = [
  [8, { name: 'First aid', bannerHash: 'cross', priority: 4 }],
  [30, { name: 'Staff parking', bannerHash: 'car', priority: 5 }],
] as const;

const BLANK = {
  name: '',
  assetPath: '',
  bannerHash: '',
  active: true,
  priority: 0,
  members: [],
  contextHash: '',
  color: '',
  deniedPasses: 0,
  location: '',
  flags: [],
  creatorHash: '',
} satisfies Partial<StoredMembershipList>;

/** The lists by ID. A changed list is replaced by a new object. */
export const membershipLists = schoolData(school => {
  const lists = school.isNew ? listsOfNewSchool() : seedLists(school);
  return new Map(lists.map(list => [list.id, list]));
});

/** Returns the one list that no page can create. */
const listsOfNewSchool = (): StoredMembershipList[] => [
  {
    ...BLANK,
    id: FIRST_SEEDED_LIST_ID.membershipList,
    listType: 'NO_ACCESS',
    name: 'No Access',
  },
];

function seedLists(school: School): StoredMembershipList[] {
  const random = createRandom(`${school.seededName} membership lists`);
  const present = peopleAtStart(school);
  const teachers = present.filter(({ role }) => role === 'TEACHER').map(({ hash }) => hash);
  // Each student is chosen only once, so that nobody is in two teams.
  const students = present.filter(({ role }) => role === 'STUDENT').map(({ hash }) => hash);
  const draw = (wanted: number) =>
    Array.from({ length: Math.min(wanted, students.length / 4) }).flatMap(() =>
      students.splice(random.below(students.length), 1),
    );

  const owners = present.filter(({ role }) => role === 'OWNER').map(({ hash }) => hash);
  const firstId = FIRST_SEEDED_LIST_ID.membershipList + 1;
  const demoStudentIn = (listName = '') =>
    school.people.has(DEMO_STUDENT) && LISTS_OF_DEMO_STUDENT.includes(listName)
      ? [DEMO_STUDENT]
      : [];

  return [
    {
      ...BLANK,
      id: TRIP_MANAGERS_ID,
      listType: 'USER_LIST_MANAGER',
      name: 'List Managers',
      members: teachers.slice(0, 2),
    },
    {
      ...BLANK,
      id: FLEX_TEACHERS_ID,
      listType: 'FLEX_TIME_TEACHER_LIST',
      // The last ones have no activity of their own.
      members: teachers.slice(-1),
    },
    ...SEEDED.map(([members, list], index) => ({
      ...BLANK,
      id: firstId + index,
      members: [...new Set([...demoStudentIn(list.name), ...draw(members)])].slice(0, members),
      ...list,
    })),
    ...STAFF_STICKERS.map(([members, list], index) => ({
      ...BLANK,
      id: firstId + SEEDED.length + index,
      listType: 'STICKER' as const,
      members: [...owners, ...teachers.slice(0, members)],
      ...list,
    })),
  ];
}

/** Emitted after a list has changed or was deleted. It may have granted rights to its members. */
export const membershipListChanged = schoolEvent<StoredMembershipList>();

export function storeList(school: School, list: StoredMembershipList): void {
  membershipLists(school).set(list.id, list);
  membershipListChanged.emit(school, list);
}

export function deleteList(school: School, list: StoredMembershipList): void {
  membershipLists(school).delete(list.id);
  membershipListChanged.emit(school, list);
}

/** Returns the members without those who have left. They stay on the list, in case they return. */
export const presentMembers = (school: School, list: StoredMembershipList | undefined): string[] =>
  (list?.members ?? []).filter(hash => isMember(school, hash));

/** Removes a person from those of their lists for which `isAffected` is true. */
export function takeOffLists(
  school: School,
  hash: string,
  isAffected: (list: StoredMembershipList) => boolean,
): void {
  for (const list of membershipLists(school).values()) {
    if (!list.members.includes(hash) || !isAffected(list)) continue;
    storeList(school, { ...list, members: list.members.filter(member => member !== hash) });
  }
}

personDeleted.on((school, { hash }) => takeOffLists(school, hash, () => true));
