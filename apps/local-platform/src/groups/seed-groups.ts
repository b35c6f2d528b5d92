import { GroupRoleConstants } from '#domain/group';
import { roles } from '../roles/roles.ts';
import type { Person, School } from '../school.ts';
import { createRandom } from '../seed/create-random.ts';
import { SCHOOL_PLANS } from '../seed/school-plans.ts';
import { GroupCategory } from './categories.ts';
import { type SchoolGroup, newGroup } from './school-group.ts';

interface GroupPlan {
  readonly name: string;
  readonly category: keyof typeof GroupCategory;
  readonly description: string;
  /** Defaults to a teacher chosen at random. */
  readonly owner?: string;
  readonly isPrivate?: boolean;
  readonly members?: readonly string[];
  readonly pending?: readonly string[];
  /** How many unnamed people join them, and of which role. Defaults to 18 students. */
  readonly others?: readonly [count: number, role: Person['role']];
  readonly onlyStaffPosts?: boolean;
}

const STAFF_ROLES = [
  GroupRoleConstants.GROUP_OWNER,
  'OWNER',
  'MANAGER',
  'TEACHER',
  'STAFF',
  'DISTRICT_MANAGER',
];

const MAPLE_RIDGE: readonly GroupPlan[] = [
  {
    name: 'Garden Club',
    category: 'Clubs',
    description: 'We grow vegetables behind the library. Thursdays at 3:15 pm, gloves provided.',
    owner: 'clara-whitlock',
    members: ['amara-okonkwo', 'theo-lindqvist', 'kofi-mensah', 'oskar-brandt'],
  },
  {
    name: 'Robotics Team',
    category: 'Clubs',
    description: 'The team for the regional league. Ask to join; places are limited.',
    owner: 'clara-whitlock',
    isPrivate: true,
    members: ['amara-okonkwo', 'mei-tanaka'],
    pending: ['mateo-vargas', 'sam-bellweather', 'ivo-petrov'],
    others: [8, 'STUDENT'],
  },
  {
    name: 'Music',
    category: 'Arts',
    description: 'Rehearsal times and concert news for strings and choir.',
    owner: 'dele-adeyemi',
    members: ['amara-okonkwo', 'theo-lindqvist', 'zuri-kamau', 'clara-whitlock'],
    others: [44, 'STUDENT'],
    onlyStaffPosts: true,
  },
  {
    name: 'Student Council',
    category: 'Community',
    description: 'Bring us your ideas for the school.',
    owner: 'ingrid-halvorsen',
    members: ['noor-al-sayed', 'leila-haddad', 'theo-lindqvist', 'mira-solberg'],
    others: [10, 'STUDENT_LEADER'],
  },
  {
    name: 'Staff Room',
    category: 'Staff',
    description: 'Cover, duties and meeting notes.',
    owner: 'helen-marchetti',
    isPrivate: true,
    members: ['clara-whitlock', 'dele-adeyemi', 'mira-solberg', 'oskar-brandt', 'ravi-menon'],
    others: [40, 'TEACHER'],
  },
  {
    name: 'Parent Council',
    category: 'Community',
    description: 'Meets on the first Monday of the month.',
    owner: 'ravi-menon',
    others: [25, 'PARENT'],
  },
  { name: 'Soccer', category: 'Sports', description: 'Training on Mondays and Wednesdays.' },
  { name: 'Chess Club', category: 'Clubs', description: 'Lunchtime games in room 12.' },
  { name: 'Grade 7 Science', category: 'Classes', description: 'Lab notes and reminders.' },
  { name: 'Film Club', category: 'Arts', description: 'Starts next term.', others: [0, 'STUDENT'] },
];

/** Each school of a district has these. */
const PER_SCHOOL: readonly GroupPlan[] = [
  { name: 'Choir', category: 'Arts', description: 'Everybody is welcome to sing.' },
  { name: 'Athletics', category: 'Sports', description: 'Meets and results.', isPrivate: true },
];

const toHash = (name: string) => name.toLowerCase().replaceAll(' ', '-');
const toName = (hash: string) =>
  hash.replaceAll('-', ' ').replace(/\b\w/g, letter => letter.toUpperCase());

export function seedGroups(school: School): SchoolGroup[] {
  const plan = SCHOOL_PLANS[school.region.country].find(({ name }) => name === school.name);
  const random = createRandom(`groups of ${school.name}`);
  const people = [...school.people.values()];
  const named = new Set(plan?.named.map(({ name }) => name));
  const everyRole = roles(school)
    .filter(({ commentPermittable }) => commentPermittable)
    .map(({ type }) => type);

  function seed({ others: [count, role] = [18, 'STUDENT'], ...group }: GroupPlan, parent = '') {
    // Tests rely on where the named people belong, so chance adds none of them.
    const pool = people.filter(
      ({ firstName, lastName, parentGroup }) =>
        !named.has(`${firstName} ${lastName}`) && (!parent || parentGroup?.includes(parent)),
    );
    const pick = (wanted: string) => random.pick(pool.filter(one => one.role === wanted)).hash;
    return newGroup({
      hash: [parent, toHash(group.name)].filter(Boolean).join('-'),
      name: [toName(parent), group.name].join(' ').trim(),
      description: group.description,
      isPrivate: group.isPrivate ?? false,
      parentGroupHash: parent,
      categoryId: GroupCategory[group.category],
      allowedRoleTypes: [...new Set([...STAFF_ROLES, ...(group.onlyStaffPosts ? [] : everyRole)])],
      allowedCommentingRoleTypes: [...everyRole],
      ownerHash: group.owner ?? pick('TEACHER'),
      members: new Set([
        ...(group.members ?? []),
        ...Array.from({ length: count }, () => pick(role)),
      ]),
      pending: new Set(group.pending),
    });
  }

  if (plan === SCHOOL_PLANS.USA[0]) return MAPLE_RIDGE.map(group => seed(group));
  return (plan?.parentGroups ?? []).flatMap(hash => [
    newGroup({
      hash,
      name: toName(hash),
      isParent: true,
      categoryId: GroupCategory.Community,
      allowedRoleTypes: [...STAFF_ROLES, 'SCHOOL_MANAGER'],
      allowedCommentingRoleTypes: [...everyRole],
      ownerHash: people.find(one => one.role === 'TEACHER' && one.parentGroup?.includes(hash))!
        .hash,
    }),
    ...PER_SCHOOL.map(group => seed(group, hash)),
  ]);
}
