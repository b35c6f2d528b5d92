import { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import type { Person } from '../school.ts';
import { seededPhotoFilename } from '../student-id/seeded-photo.ts';
import { createRandom } from './create-random.ts';
import { FIRST_NAMES, LAST_NAMES } from './names.ts';
import type { NamedPerson, SchoolPlan } from './school-plans.ts';
import { schoolYearOf } from '#domain/date/school-year-of.ts';

const { ATTENDEE, KIOSK, PARENT, READ_ONLY, STUDENT, STUDENT_LEADER } = SorlaRoleType;
const firstNames = [...FIRST_NAMES.longHaired, ...FIRST_NAMES.shortHaired];

/**
 * Creates the people of a school, including the named ones. `taken` contains the hashes of the
 * whole region.
 */
export function seedPeople(plan: SchoolPlan, now: Date, taken: Set<string>): Map<string, Person> {
  const random = createRandom(plan.name);
  const year = schoolYearOf(now);
  const people = new Map<string, Person>();
  const studentIds = new Set(plan.named.map(({ studentId }) => studentId));

  function add({ name, birthday, parents = [], ...given }: NamedPerson): Person {
    const [firstName = '', lastName = ''] = name.split(' ');
    const isInClass = [READ_ONLY, STUDENT, STUDENT_LEADER].some(role => role === given.role);
    const grade = isInClass ? (given.grade ?? plan.grades[people.size % plan.grades.length]!) : '';
    const age = isInClass ? Number(grade) + 6 : 25 + random.below(38);
    const yearsHere = isInClass ? plan.grades.indexOf(grade) : random.below(12);
    const hash = given.hash ?? freeHash(name);
    const domain = given.role === PARENT ? 'home.example' : plan.mailDomain;
    // Every named person and nine out of ten others have an ID photo.
    const hasPhoto =
      ![KIOSK, PARENT].some(role => role === given.role) &&
      (plan.named.some(one => one.name === name) || people.size % 10 > 0);
    const person = {
      hash,
      firstName,
      lastName,
      email: `${hash.replace('-', '.')}@${domain}`,
      studentId: isInClass ? (given.studentId ?? freeStudentId(grade)) : '',
      grade,
      birthdate: birthdate(year - age, birthday === 'today' ? now : birthday),
      parentHashes: parents.map(parent => addParent(parent, lastName).hash),
      isRegistered: true,
      isArchived: false,
      isInactive: false,
      joined: new Date(year - yearsHere, 7, 18),
      // Drawn when it is asked for.
      avatarUrl: `/local-platform/portraits/${hash}.svg`,
      ...(hasPhoto && { photoFilename: seededPhotoFilename(hash) }),
      ...(plan.parentGroups && {
        parentGroup: [plan.parentGroups[people.size % plan.parentGroups.length]!],
      }),
      ...given,
    };
    taken.add(hash);
    people.set(hash, person);
    return person;
  }

  const addParent = (firstName: string, lastName: string) =>
    add({ name: `${firstName} ${lastName}`, role: PARENT });

  function freeHash(name: string): string {
    const plain = name.normalize('NFD').replace(/\p{M}/gu, '').toLowerCase().replaceAll(' ', '-');
    let hash = plain;
    for (let count = 2; taken.has(hash); count++) hash = `${plain}-${count}`;
    return hash;
  }

  /** Younger classes have higher ID numbers. */
  function freeStudentId(grade: string): string {
    let id = 19_700 + (plan.grades.length - 1 - plan.grades.indexOf(grade)) * 500;
    while (studentIds.has(String(id))) id += 1 + random.below(2);
    studentIds.add(String(id));
    return String(id);
  }

  /**
   * Returns a birthdate in the year that starts on September 1 of `from`, because that is how
   * grades are divided.
   */
  function birthdate(from: number, day?: Date | readonly [number, number]): Date {
    const [month, date] =
      day instanceof Date
        ? [day.getMonth(), day.getDate()]
        : [(day?.[0] ?? 1 + random.below(12)) - 1, day?.[1] ?? 1 + random.below(28)];
    return new Date(month < 8 ? from + 1 : from, month, date);
  }

  for (const person of plan.named) add(person);
  const namedCount = people.size;

  for (const [role, count] of Object.entries(plan.people) as [SorlaRoleType, number][]) {
    const members = [...people.values()];
    const children = members.filter(({ grade, parentHashes }) => grade && !parentHashes.length);
    const missing = count - members.filter(person => person.role === role).length;
    for (const child of children.slice(0, role === PARENT ? missing : 0)) {
      const parent = addParent(random.pick(firstNames), child.lastName);
      people.set(child.hash, { ...child, parentHashes: [parent.hash] });
    }
    for (let added = 0; added < missing && role !== PARENT; added++) {
      add({ name: `${random.pick(firstNames)} ${random.pick(LAST_NAMES)}`, role });
    }
  }

  const members = [...people.values()];
  const canBeInvited = members
    .slice(namedCount)
    .filter(({ role }) => [ATTENDEE, PARENT, STUDENT].some(one => one === role));
  // Sorted by school, so that the steps below include every school of a district.
  canBeInvited.sort((a, b) => String(a.parentGroup).localeCompare(String(b.parentGroup)));
  const missing = plan.unregistered - members.filter(({ isRegistered }) => !isRegistered).length;
  for (let index = 0; index < missing; index++) {
    const person = canBeInvited[Math.floor((index * canBeInvited.length) / missing)]!;
    people.set(person.hash, { ...person, isRegistered: false });
  }
  return people;
}
