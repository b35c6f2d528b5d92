/*
 * Turns a fixed table of thirty activities into flex time messages for one school. The number of
 * students and of parent groups decides how many rows are offered, taken from the top of the
 * table, and how many seats each gets. Teachers are then dealt out to the rows in rotation, and
 * the extra fields of a row are applied last, so they win over the computed values. The order of
 * the table matters, because ids, teachers and the overbooked activity all follow from a row's
 * index.
 */
import { type MessageInitShape, create } from '@bufbuild/protobuf';
import { type FlexTimeActivity, FlexTimeActivitySchema } from '#generated/flex_time';
import { parentGroups } from '../groups/groups.ts';
import { classes } from '../my-class/classes.ts';
import { peopleAtStart } from '../people/people-at-start.ts';
import { reportPerson } from '../reports/report-person.ts';
import type { School } from '../school.ts';
import { FLEX_TEACHERS_ID } from '../user-lists/list-ids.ts';

/**
 * The id is this number plus the index in the table, so a new row in the middle shifts the ids of
 * all rows after it.
 */
const FIRST_ID = 101;
/**
 * Decides how many activities are offered, not how many seats they have: 240 students lead to 10
 * activities.
 */
const STUDENTS_PER_ACTIVITY = 24;

/** The chess club always has more students than seats. */
export const OVERBOOKED_INDEX = 3;

/** The only activity that isn't a teacher's: the school's owner has one too. */
const ACTIVITY_OF_OWNER = 'Eighth grade advisory';

/**
 * These numbers become the id in the type field of the message.
 */
const [SUPPORT, ENRICHMENT, CLUB, STUDY, WELLNESS, ARTS] = [1, 2, 3, 4, 5, 6];
/**
 * The init shape also admits a finished message. Without it, only plain objects remain, which can
 * be spread into another one.
 */
type Fields = Exclude<MessageInitShape<typeof FlexTimeActivitySchema>, FlexTimeActivity>;

/**
 * The literal types from "as const" are needed because the case selects the member of the oneof.
 */
const banner = (name: string) =>
  ({ asset: { case: 'bannerHash', value: `event-${name}` } }) as const;
const QR = { enableSelfCheckin: true };

// prettier-ignore
const ACTIVITIES: readonly [name: string, type: number | undefined, location: string, description: string, Fields?][] = [
  ['Quiet study', STUDY, 'Library', 'Bring your homework and headphones.', { ...banner('books'), ...QR, registrationLimit: 0 }],
  ['Math help', SUPPORT, '203', 'Questions about this week, one at a time.', banner('math-operations')],
  ['Robotics', CLUB, 'Workshop', 'Build and program for the spring tournament.', { ...banner('robot'), teacherListId: FLEX_TEACHERS_ID, points: 2 }],
  ['Chess', CLUB, '116', 'All levels. Boards are there.', { ...banner('crown'), ...QR }],
  ['Eighth grade advisory', SUPPORT, 'Auditorium', 'Course choices for next year.', banner('graduation-cap')],
  ['Basketball', WELLNESS, 'Gym', 'Shoes for indoors are required.', { ...banner('basketball'), showStudentPhotoOnCheckin: true, points: 1 }],
  ['Jazz band', ARTS, 'Music room', 'Rehearsal for the school concert.', { ...banner('music-notes'), allowStudentToRegister: false }],
  ['Painting', ARTS, 'Studio', 'Watercolor and acrylic.', banner('palette')],
  ['Reading circle', ENRICHMENT, 'Library', 'This month: short stories.'],
  ['Science lab', ENRICHMENT, '110', 'Experiments that do not fit into a lesson.', banner('flask')],
  ['Spanish conversation', ENRICHMENT, '103', 'Talk, listen and play.'],
  ['Writing workshop', SUPPORT, '118', 'Feedback on essays and stories.'],
  ['Yoga', WELLNESS, 'Dance studio', 'Mats are there.'],
  ['School newspaper', CLUB, '120', 'Editors and photographers wanted.', banner('newspaper')],
  ['Drama', ARTS, 'Stage', 'Improvisation and scenes.', banner('mask-happy')],
  ['Coding', CLUB, 'Computer lab', 'Games and small web pages.', QR],
  ['Gardening', WELLNESS, 'Courtyard', 'The vegetable beds need you.', banner('plant')],
  ['Debate', CLUB, '206', 'One topic, two sides.'],
  ['Test retakes', SUPPORT, '208', 'By agreement with your teacher.', { allowStudentToRegister: false }],
  ['Photography', ARTS, '122', 'Phones are fine.', banner('camera')],
  ['Student council', CLUB, '101', 'Open to everybody with an idea.'],
  ['History films', ENRICHMENT, '210', 'A film and a short discussion.'],
  ['Track and field', WELLNESS, 'Track', 'Outdoors, unless it rains.', banner('sneaker-move')],
  ['Board games', CLUB, 'Cafeteria', 'Bring one or join one.'],
  ['Volunteering', ENRICHMENT, '105', 'Plans the food drive.', banner('handshake')],
  ['Study skills', SUPPORT, '112', 'Notes, plans and memory.'],
  ['Choir', ARTS, 'Auditorium', 'No audition.'],
  ['Makerspace', ENRICHMENT, 'Workshop', 'Laser cutter, glue and cardboard.'],
  ['Homework club', STUDY, '204', 'Work together, quietly.'],
  ['Mindful minutes', WELLNESS, '214', 'Breathe before the afternoon.', { type: undefined }],
];

/**
 * Small schools offer fewer activities. Most are taught by homeroom teachers, of the schools of a
 * district in turn.
 */
export function seededActivities(school: School, studentCount: number): FlexTimeActivity[] {
  const present = peopleAtStart(school);
  // Teachers come from the people at the start, so the result doesn't depend on who joins or
  // leaves later.
  const teachers = present.filter(({ role }) => role === 'TEACHER');
  const schoolOwner = present.find(({ role }) => role === 'OWNER');
  // The filter returns a new array, so sorting it leaves the school's classes in their order. The
  // sort is stable: classes of the same grade keep their relative order. In the set below, the
  // first appearance of a hash counts, so the first three teachers lead, homeroom teachers follow
  // by grade, and the remaining teachers come last.
  const homeroomTeachers = classes(school)
    .filter(({ period }) => period === '1')
    .sort((a, b) => Number(a.grade) - Number(b.grade))
    .map(({ teacherHash }) => teacherHash);
  // The classes still name teachers who were deleted since.
  const owners = [
    ...new Set([
      ...teachers.slice(0, 3).map(({ hash }) => hash),
      ...homeroomTeachers,
      ...teachers.map(({ hash }) => hash),
    ]),
  ].filter(hash => present.some(person => person.hash === hash));
  // Grades are compared as numbers, since as text "9" would come after "10". The initial 0 lets
  // the reduction work without people.
  const oldestGrade = [...school.people.values()]
    .map(({ grade }) => Number(grade))
    .reduce((a, b) => Math.max(a, b), 0);
  // A school without parent groups counts as one school, which keeps the minimum below at four.
  const schoolCount = parentGroups(school).length || 1;
  // Four is also the least that still includes the row at OVERBOOKED_INDEX, which is 3.
  const fewest = 4 * schoolCount;
  const wanted = Math.max(fewest, Math.ceil(studentCount / STUDENTS_PER_ACTIVITY));
  // Without owners nothing is offered, which also keeps the remainder below from dividing by zero.
  // The slice ends with the table: 1000 students would want 42 activities but get 30.
  const offered = owners.length ? ACTIVITIES.slice(0, wanted) : [];
  // The students of a district can choose only among the few activities of their own school.
  const spare = schoolCount > 1 ? 1.5 : 1.15;
  // Divides by the activities that are really offered, not by those wanted. With 240 students in a
  // single school, 10 activities get 24 * 1.15, rounded up to 28 seats, and the overbooked one
  // gets 14. In a district with two parent groups, the same 240 students lead to 36 seats.
  const seats = Math.ceil((studentCount / Math.max(1, offered.length)) * spare);

  return offered.map(([name, type, location, description, fields], index) => {
    // If the school has no owner, the advisory falls back to the next teacher in the rotation.
    // Whoever is chosen must be in school.people, because the report person is looked up there.
    const hash =
      (name === ACTIVITY_OF_OWNER && schoolOwner?.hash) || owners[index % owners.length]!;
    // Later spreads replace earlier values. The halved limit therefore has to follow the normal
    // one, and the fields of the row come last: "Quiet study" sets its limit to 0 whatever the
    // seats are, and "Mindful minutes" clears the type that its column has just set.
    return create(FlexTimeActivitySchema, {
      id: FIRST_ID + index,
      sorlaId: school.id,
      name,
      location,
      description,
      registrationLimit: seats,
      allowStudentToRegister: true,
      createdBy: reportPerson(school, school.people.get(hash)!).id,
      createdByPerson: { hash },
      ...(type && { type: { id: type } }),
      ...(name === ACTIVITY_OF_OWNER && { restriction: { grades: [String(oldestGrade)] } }),
      ...(index === OVERBOOKED_INDEX && { registrationLimit: Math.floor(seats * 0.5) }),
      ...fields,
    });
  });
}
