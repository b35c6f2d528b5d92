import { schoolData } from '../school.ts';
import { classes } from './classes.ts';
import { createRandom } from './create-random.ts';

/** People whom somebody has put together; sections of the timetable come as lists too. */
interface UserListRecord {
  readonly id: number;
  readonly title: string;
  readonly creatorHash: string;
  readonly isHomeroom: boolean;
  readonly memberHashes: readonly string[];
}

const CLUBS = ['Orchestra trip', 'Chess club', 'Robotics', 'Track team', 'Yearbook', 'Stage crew'];
const LISTS = 40;

export const userLists = schoolData((school): UserListRecord[] => {
  const random = createRandom(`${school.name} lists`);
  const people = [...school.people.values()].filter(({ isArchived }) => !isArchived);
  const students = people.filter(({ grade }) => grade);
  const owner = people.find(({ role }) => role === 'OWNER')?.hash ?? '';
  if (!students.length) return [];
  const clubs = CLUBS.map((title, index) => ({
    id: index + 1,
    title,
    creatorHash: owner,
    isHomeroom: false,
    memberHashes: [
      ...new Set(Array.from({ length: 11 + index * 3 }, () => random.pick(students).hash)),
    ],
  }));
  const sections = classes(school)
    .slice(0, LISTS - CLUBS.length)
    .map(({ name, period, teacherHash, studentHashes }, index) => ({
      id: CLUBS.length + index + 1,
      title: `${name}, period ${period}`,
      creatorHash: teacherHash,
      isHomeroom: period === '1',
      memberHashes: studentHashes,
    }));
  return [...clubs, ...sections];
});
