import type { EventCategory } from '#domain/event/event-category.ts';
import type { EventInfo } from '#generated/event';

export interface EventPlan {
  /** The context hash. */
  readonly id: string;
  readonly title: string;
  readonly category: EventCategory;
  /** The motif of a banner in the library. */
  readonly banner: string;
  readonly author: string;
  readonly place: string;
  /**
   * The number of days from today, or a day of the bell calendar. An event on a weekend moves to the
   * following Monday.
   */
  readonly day: number | 'early dismissal';
  /** Moves the event to this day of the week, counted from Sunday. */
  readonly weekday?: number;
  /** The start time. Undefined for an all-day event. */
  readonly start?: string;
  /** In hours, or in days for an all-day event. */
  readonly length?: number;
  /** Makes the event a series that also takes place on these days. */
  readonly moreDays?: readonly number[];
  readonly group?: string;
  readonly text?: string;
  readonly info?: Partial<EventInfo>;
  /** Defaults to a time long ago, so that the event isn't at the top of the feed. */
  readonly publishedHoursAgo?: number;
  /** The number of further students who are going. */
  readonly going?: number;
}

type Row = readonly [
  title: string,
  category: EventCategory,
  banner: string,
  author: string,
  place: string,
  day: EventPlan['day'],
  start: string,
  length: number,
  group?: string,
];

const [PRINCIPAL, MANAGER, TEACHER] = ['helen-marchetti', 'ravi-menon', 'clara-whitlock'];
const [MUSIC, COACH, LEADER] = ['dele-adeyemi', 'oskar-brandt', 'ingrid-halvorsen'];

// prettier-ignore
const ROWS: readonly Row[] = [
  ['Science fair', 'ACADEMICS', 'flask', TEACHER, 'Gym', -34, '09:00', 2.5],
  ['School musical', 'ARTS', 'mask-happy', MUSIC, 'Auditorium', -30, '18:30', 2],
  ['Soccer vs. Oakdale', 'SPORTS', 'soccer-ball', COACH, 'Sports field', -27, '16:00', 1.5],
  ['Coffee with the principal', 'FAMILIES', 'coffee', PRINCIPAL, 'Library', -24, '08:15', 1],
  ['Read-a-thon', 'FUNDRAISER', 'books', TEACHER, 'Library', -20, '13:00', 2],
  ['Soccer vs. Brookside', 'SPORTS', 'soccer-ball', COACH, 'Brookside', -13, '16:00', 1.5],
  ['Career morning', 'ACADEMICS', 'lightbulb', MANAGER, 'Auditorium', -10, '09:00', 3],
  ['Ice cream social', 'SOCIAL', 'ice-cream', LEADER, 'Courtyard', -8, '15:00', 1.5],
  ['Choir rehearsal', 'ARTS', 'music-notes', MUSIC, 'Music room', 0, '15:15', 1.25, 'music'],
  ['Grade 7 field trip', 'FIELD_TRIP', 'bus', TEACHER, 'River museum', 1, '08:00', 6.5],
  ['Early dismissal day', 'SCHOOL_DAY', 'calendar-dots', MANAGER, 'Whole school', 'early dismissal', '13:15', 0],
  ['Robot trials', 'CLUBS', 'robot', TEACHER, 'Room 14', 3, '15:30', 2, 'robotics-team'],
  ['Seedling sale', 'FUNDRAISER', 'flower-tulip', TEACHER, 'Main entrance', 4, '15:00', 2],
  ['Track meet', 'SPORTS', 'sneaker-move', COACH, 'Sports field', 5, '09:00', 4],
  ['Parent evening', 'FAMILIES', 'hand-heart', PRINCIPAL, 'Library', 7, '17:00', 2],
  ['Math help', 'ACADEMICS', 'math-operations', TEACHER, 'Room 14', 8, '12:10', 0.5],
  ['Photo walk', 'ARTS', 'camera', MUSIC, 'Main entrance', 11, '15:15', 1.5],
  ['Soccer vs. Hillcrest', 'SPORTS', 'soccer-ball', COACH, 'Sports field', 13, '16:00', 1.5],
  ['Shelter visit', 'FIELD_TRIP', 'paw-print', TEACHER, 'Animal shelter', 16, '09:00', 3],
  ['Bake sale', 'FUNDRAISER', 'cookie', LEADER, 'Courtyard', 18, '12:00', 1],
  ['Student council', 'CLUBS', 'megaphone', LEADER, 'Room 3', 20, '12:10', 0.5, 'student-council'],
  ['Short film evening', 'ARTS', 'palette', MUSIC, 'Auditorium', 23, '18:00', 2],
  ['Volunteer morning', 'OTHER', 'recycle', MANAGER, 'Main entrance', 26, '09:00', 4],
  ['Basketball finals', 'SPORTS', 'basketball', COACH, 'Gym', 29, '16:00', 2],
  ['Awards ceremony', 'SCHOOL_DAY', 'star', PRINCIPAL, 'Auditorium', 36, '10:00', 1.5],
  ['Graduation', 'SCHOOL_DAY', 'graduation-cap', PRINCIPAL, 'Sports field', 40, '10:00', 2],
];

const toId = (title: string) => title.toLowerCase().replace(/[^a-z0-9]+/g, '-');

/** Two clubs that meet once a week for three months. */
const MEETINGS: readonly EventPlan[] = [-6, -5, -4, -3, -2, -1, 0, 1, 2, 3, 4, 5].flatMap(week => [
  {
    id: `garden-club-${week + 7}`,
    title: 'Garden Club',
    category: 'CLUBS',
    banner: 'flower-tulip',
    author: TEACHER,
    place: 'Behind the library',
    day: week * 7,
    weekday: 4,
    start: '15:15',
    group: 'garden-club',
    going: 9,
  },
  {
    id: `chess-club-${week + 7}`,
    title: 'Chess Club',
    category: 'CLUBS',
    banner: 'crown',
    author: COACH,
    place: 'Room 12',
    day: week * 7,
    weekday: 2,
    start: '12:10',
    length: 0.5,
    going: 6,
  },
]);

/** The events that demonstrations and tests need. */
const SPECIAL: readonly EventPlan[] = [
  {
    id: 'school-concert',
    title: 'School concert: strings and choir',
    category: 'ARTS',
    banner: 'music-notes',
    author: MUSIC,
    place: 'Main auditorium',
    day: 2,
    start: '18:30',
    length: 1.5,
    text: '<p>Ninety students play and sing. The doors open at 6 pm, and there is no charge.</p>',
    publishedHoursAgo: 5,
    going: 126,
  },
  {
    id: 'past-concert',
    title: 'Jazz night',
    category: 'ARTS',
    banner: 'music-notes',
    author: MUSIC,
    place: 'Auditorium',
    day: -6,
    start: '18:30',
    length: 2,
    going: 90,
    info: { points: 5 },
  },
  {
    id: 'school-dance',
    title: 'School dance',
    category: 'SOCIAL',
    banner: 'disco-ball',
    author: MANAGER,
    place: 'Gym',
    day: 10,
    start: '18:00',
    length: 3,
    publishedHoursAgo: 70,
    text: '<p>Outer space is the theme. Bring your ticket and your student ID.</p>',
    going: 40,
    info: {
      hasTickets: true,
      ticketPrice: 4.5,
      ticketInfo: 'Tickets are sold at the front office at lunch.',
      ticketUrl: 'https://tickets.example/school-dance',
      singleCheckIn: true,
    },
  },
  {
    id: 'game-night',
    title: 'Game night',
    category: 'SOCIAL',
    banner: 'confetti',
    author: LEADER,
    place: 'Cafeteria',
    day: 6,
    start: '17:00',
    length: 2,
    text: '<p>Board games, pizza and a quiz. Organised by the student council.</p>',
    going: 22,
  },
  {
    id: 'canoe-trip',
    title: 'Canoe trip',
    category: 'FIELD_TRIP',
    banner: 'swimming-pool',
    author: COACH,
    place: 'Mill Lake',
    day: 4,
    start: '09:00',
    length: 5,
    going: 12,
    info: { cancelled: true },
  },
  {
    id: 'field-day',
    title: 'Field day',
    category: 'SPORTS',
    banner: 'sun',
    author: COACH,
    place: 'Sports field',
    day: 15,
    going: 60,
  },
  {
    id: 'project-days',
    title: 'Project days',
    category: 'ACADEMICS',
    banner: 'exam',
    author: TEACHER,
    place: 'Whole school',
    day: 21,
    start: '09:00',
    length: 5,
    moreDays: [22, 23],
    going: 30,
  },
];

export const EVENT_PLANS: readonly EventPlan[] = [
  ...ROWS.map(([title, category, banner, author, place, day, start, length, group]) => ({
    id: toId(title),
    title,
    category,
    banner,
    author,
    place,
    day,
    start,
    length,
    ...(group && { group }),
    going: 5 + ((title.length * 7) % 30),
  })),
  ...MEETINGS,
  ...SPECIAL,
];
