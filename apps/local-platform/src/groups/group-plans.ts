import type { Person } from '../school.ts';
import type { GroupCategory } from './categories.ts';

export interface GroupPlan {
  readonly name: string;
  readonly category: keyof typeof GroupCategory;
  readonly description: string;
  /** Defaults to a random teacher. */
  readonly owner?: string;
  readonly isPrivate?: boolean;
  readonly members?: readonly string[];
  readonly pending?: readonly string[];
  /** The number and the role of further members. Defaults to 18 students. */
  readonly others?: readonly [count: number, role: Person['role']];
  readonly onlyStaffPosts?: boolean;
  /** The motif of a banner in the library, or the name of an uploaded picture. */
  readonly banner?: string;
  readonly upload?: 'garden';
  /** The names of files and the URLs of links. */
  readonly files?: readonly string[];
}

export const MAPLE_RIDGE: readonly GroupPlan[] = [
  {
    name: 'Garden Club',
    category: 'Clubs',
    description:
      '<p>We grow vegetables behind the library. Thursdays at 3:15 pm, gloves provided.</p>',
    owner: 'clara-whitlock',
    members: ['amara-okonkwo', 'theo-lindqvist', 'kofi-mensah', 'oskar-brandt'],
    upload: 'garden',
    files: ['Planting calendar.pdf', 'Watering rota.csv', 'https://garden.example/beans'],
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
    banner: 'robot',
    files: ['League rules.pdf'],
  },
  {
    name: 'Music',
    category: 'Arts',
    description: 'Rehearsal times and concert news for strings and choir.',
    owner: 'dele-adeyemi',
    members: ['amara-okonkwo', 'theo-lindqvist', 'zuri-kamau', 'clara-whitlock'],
    others: [44, 'STUDENT'],
    onlyStaffPosts: true,
    banner: 'music-notes',
    files: ['Rehearsal times.pdf', 'https://music.example/scores'],
  },
  {
    name: 'Student Council',
    category: 'Community',
    description: 'Bring us your ideas for the school.',
    owner: 'ingrid-halvorsen',
    members: ['noor-al-sayed', 'leila-haddad', 'theo-lindqvist', 'mira-solberg'],
    others: [10, 'STUDENT_LEADER'],
    banner: 'users-three',
  },
  {
    name: 'Staff Room',
    category: 'Staff',
    description: 'Cover, duties and meeting notes.',
    owner: 'helen-marchetti',
    isPrivate: true,
    members: ['clara-whitlock', 'dele-adeyemi', 'mira-solberg', 'oskar-brandt', 'ravi-menon'],
    others: [40, 'TEACHER'],
    banner: 'coffee',
  },
  {
    name: 'Parent Council',
    category: 'Community',
    description: 'Meets on the first Monday of the month.',
    owner: 'ravi-menon',
    others: [25, 'PARENT'],
    banner: 'handshake',
  },
  ...(
    [
      ['Soccer', 'Sports', 'Training on Mondays and Wednesdays.', 'soccer-ball'],
      ['Chess Club', 'Clubs', 'Lunchtime games in room 12.', 'crown'],
      ['Grade 7 Science', 'Classes', 'Lab notes and reminders.', 'flask'],
      ['Basketball', 'Sports', 'Open gym on Tuesdays, games on Fridays.', 'basketball'],
      ['Track and Field', 'Sports', 'Bring water and running shoes.', 'sneaker-move'],
      ['Swim Team', 'Sports', 'The bus to the pool leaves at 3:10 pm.', 'swimming-pool'],
      ['Drama', 'Arts', 'Acting, lights, sound and costumes.', 'mask-happy'],
      ['Photography', 'Arts', 'A new theme every two weeks.', 'camera'],
      ['Coding Club', 'Clubs', 'Games, websites and the odd robot.', 'code'],
      ['Debate', 'Clubs', 'Argue politely, and win anyway.', 'chats-circle'],
      ['Hiking', 'Clubs', 'One Saturday a month, in any weather.', 'tree'],
      ['Cooking Club', 'Clubs', 'Recipes from our families.', 'cooking-pot'],
      ['Yearbook', 'Community', 'Photos, pages and deadlines.', 'newspaper'],
      ['Grade 8 Math', 'Classes', 'Worksheets and help before tests.', 'math-operations'],
      ['Book Circle', 'Clubs', 'One book a month, and no test at the end.', 'books'],
      ['Earth Team', 'Community', 'Bins, batteries and bike racks.', 'recycle'],
    ] as const
  ).map(([name, category, description, banner]) => ({ name, category, description, banner })),
  {
    name: 'Volunteers for the School Concert, the Book Fair and Everything Else That Needs a Pair of Hands',
    category: 'Community',
    description: `<p>We help wherever the school needs somebody.</p>${'<p>Chairs are carried, programs folded and cookies sold by people like you. Come once or come every week: whoever signs up gets a short message when there is something to do, and nobody minds if you are busy.</p>'.repeat(4)}`,
    others: [30, 'PARENT'],
    banner: 'hand-heart',
  },
  {
    name: 'Film Club',
    category: 'Arts',
    description: 'Starts next term.',
    others: [0, 'STUDENT'],
    banner: 'film-slate',
  },
];

/** The groups that each school of a district has. */
export const PER_SCHOOL: readonly GroupPlan[] = [
  {
    name: 'Choir',
    category: 'Arts',
    description: 'Everybody is welcome to sing.',
    banner: 'music-notes',
  },
  {
    name: 'Athletics',
    category: 'Sports',
    description: 'Meets and results.',
    isPrivate: true,
    banner: 'sneaker-move',
  },
];
