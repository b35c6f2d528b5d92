import { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import type { Person } from '../school.ts';

/** A person whom demonstrations and tests need. The other people of a school are random. */
export interface NamedPerson extends Partial<Person> {
  readonly name: string;
  readonly role: SorlaRoleType;
  readonly birthday?: readonly [number, number] | 'today';
  readonly parents?: readonly string[];
}

export interface SchoolPlan {
  readonly name: string;
  readonly mailDomain: string;
  readonly grades: readonly string[];
  /** The number of people with each role, including the named ones. */
  readonly people: Partial<Record<SorlaRoleType, number>>;
  readonly unregistered: number;
  /** The schools of a district with a common Sorla. */
  readonly parentGroups?: readonly string[];
  readonly named: readonly NamedPerson[];
}

const { STUDENT, STUDENT_LEADER, TEACHER } = SorlaRoleType;

/** She works in several schools, which all use the same hash for her. */
const mira = {
  name: 'Mira Solberg',
  hash: 'mira-solberg',
  email: 'mira.solberg@mapleridge.example',
};

/** A super administrator, who is responsible for all schools of the region. */
const robin = {
  name: 'Robin Vale',
  hash: 'robin-vale',
  email: 'robin.vale@mapleridge.example',
  role: SorlaRoleType.SUPERADMIN,
};

const visitingRobin = { ...robin, visitorFrom: 'maple-ridge-middle-school' };

const kiosks: readonly NamedPerson[] = [
  { name: 'Hall Kiosk', role: 'KIOSK' },
  { name: 'Library Kiosk', role: 'KIOSK' },
];

const mapleRidge: SchoolPlan = {
  name: 'Maple Ridge Middle School',
  mailDomain: 'mapleridge.example',
  grades: ['6', '7', '8'],
  people: {
    SUPERADMIN: 1,
    DISTRICT_MANAGER: 1,
    DISTRICT_LEADER: 1,
    SCHOOL_MANAGER: 1,
    OWNER: 1,
    MANAGER: 4,
    TEACHER: 52,
    STAFF: 24,
    STUDENT_LEADER: 24,
    STUDENT: 696,
    PARENT: 470,
    ATTENDEE: 4,
    READ_ONLY: 3,
    KIOSK: 2,
  },
  unregistered: 94,
  named: [
    { name: 'Clara Whitlock', role: TEACHER },
    { ...mira, role: TEACHER },
    { name: 'Dele Adeyemi', role: TEACHER },
    { name: 'Ravi Menon', role: 'MANAGER' },
    { name: 'Oskar Brandt', role: 'STAFF' },
    { name: 'Helen Marchetti', role: 'OWNER' },
    robin,
    { name: 'Marcus Oyelaran', role: 'DISTRICT_MANAGER' },
    { name: 'Judith Sandoval', role: 'DISTRICT_LEADER' },
    { name: 'Piotr Zielinski', role: 'SCHOOL_MANAGER' },
    ...kiosks,
    { name: 'Nadine Osborne', role: 'ATTENDEE' },
    { name: 'Tomás Ibarra', role: 'READ_ONLY', grade: '8' },
    { name: 'Ingrid Halvorsen', role: STUDENT_LEADER, grade: '8', studentId: '19912' },
    { name: 'Noor Al-Sayed', role: STUDENT_LEADER, grade: '8', studentId: '19964' },
    { name: 'Lucía Ferreira', role: STUDENT, grade: '8', studentId: '19877', isRegistered: false },
    { name: 'Leila Haddad', role: STUDENT, grade: '8', studentId: '19931' },
    { name: 'Zuri Kamau', role: STUDENT, grade: '8', studentId: '19850', birthday: 'today' },
    { name: 'Amara Okonkwo', role: STUDENT, grade: '7', studentId: '20418' },
    {
      name: 'Theo Lindqvist',
      role: STUDENT,
      grade: '7',
      studentId: '20533',
      birthday: [11, 2],
      parents: ['Karin', 'Per'],
    },
    { name: 'Mateo Vargas', role: STUDENT, grade: '7', studentId: '20377', birthday: 'today' },
    { name: 'Mei Tanaka', role: STUDENT, grade: '7', studentId: '20240', birthday: 'today' },
    { name: 'Jonas Kowalczyk', role: STUDENT, grade: '6', studentId: '20671', isRegistered: false },
    { name: 'Kofi Mensah', role: STUDENT, grade: '6', studentId: '20102' },
    { name: 'Sam Bellweather', role: STUDENT, grade: '6', studentId: '20688' },
    { name: 'Ivo Petrov', role: STUDENT, grade: '6', studentId: '20714' },
  ],
};

/** A school with incomplete and inconsistent records, like real ones. */
const fairhollowHigh: SchoolPlan = {
  name: 'Fairhollow High School',
  mailDomain: 'fairhollow.example',
  grades: ['9', '10', '11', '12'],
  people: {
    SUPERADMIN: 1,
    DISTRICT_MANAGER: 1,
    DISTRICT_LEADER: 1,
    SCHOOL_MANAGER: 1,
    OWNER: 1,
    MANAGER: 2,
    TEACHER: 28,
    STAFF: 9,
    STUDENT_LEADER: 8,
    STUDENT: 250,
    PARENT: 114,
    READ_ONLY: 2,
    KIOSK: 2,
  },
  unregistered: 31,
  named: [
    { ...mira, role: TEACHER },
    { name: 'Grace Thornbury', role: 'OWNER' },
    visitingRobin,
    ...kiosks,
    { name: 'Sofia Reyes', role: STUDENT, grade: '9', studentId: '1234' },
    { name: 'Sofia Reyes', role: STUDENT, grade: '11', studentId: '12345' },
    { name: 'Owen Park', role: STUDENT, grade: '10', studentId: '00123', email: '' },
    { name: 'Tariq Nasser', role: STUDENT, grade: '12', studentId: '' },
    { name: 'Lena Fischer', role: STUDENT, grade: '12', isArchived: true },
  ],
};

const teachingDays: SchoolPlan = {
  name: 'Fairhollow Teaching Days',
  mailDomain: 'teachingdays.example',
  grades: [],
  people: { OWNER: 1, STAFF: 5, ATTENDEE: 54 },
  unregistered: 12,
  named: [{ ...mira, role: 'ATTENDEE' }, { name: 'Bram Vermeulen', role: 'OWNER' }, visitingRobin],
};

const ridgelineDistrict: SchoolPlan = {
  name: 'Ridgeline School District',
  mailDomain: 'ridgeline.example',
  grades: ['5', '6', '7', '8', '9'],
  people: {
    DISTRICT_MANAGER: 1,
    OWNER: 1,
    SCHOOL_MANAGER: 3,
    TEACHER: 24,
    STUDENT: 180,
    PARENT: 60,
  },
  unregistered: 20,
  parentGroups: ['ridgeline-elementary', 'ridgeline-middle', 'ridgeline-high'],
  named: [
    { name: 'Harriet Doyle', role: 'DISTRICT_MANAGER' },
    { name: 'Vincent Amari', role: 'OWNER' },
    { name: 'Bettina Krause', role: 'SCHOOL_MANAGER' },
    // She hasn't chosen her children's school yet.
    { name: 'Farida Nazari', role: 'PARENT', parentGroup: [] },
  ],
};

const smallSchool = (
  name: string,
  mailDomain: string,
  named: readonly NamedPerson[],
): SchoolPlan => ({
  name,
  mailDomain,
  grades: ['4', '5', '6'],
  people: { OWNER: 1, TEACHER: 9, STAFF: 3, STUDENT: 90, PARENT: 40 },
  unregistered: 8,
  named,
});

/** The schools of each region. Most demonstrations use the first one. */
export const SCHOOL_PLANS = {
  USA: [mapleRidge, fairhollowHigh, teachingDays, ridgelineDistrict],
  CAN: [
    smallSchool('Lakeshore Public School', 'lakeshore.example', [
      { name: 'Élodie Gagnon', role: 'OWNER' },
      { name: 'Noah Tremblay', role: TEACHER },
    ]),
  ],
  INTL: [
    smallSchool('Harbour International School', 'harbour.example', [
      { name: 'Aroha Ngata', role: 'OWNER' },
      { name: 'Callum Fraser', role: TEACHER },
    ]),
  ],
};
