import { createClient } from '@connectrpc/connect';
import { expect, it } from 'vitest';
import { PeopleAdminManager } from '#generated/services/people_admin_manager';
import { peopleAdminManager } from '../people/people-admin-manager.ts';
import type { Person } from '../school.ts';
import { testPlatform } from '../test-platform.ts';

const THEO = 'theo-lindqvist';

interface Row {
  readonly studentId?: string;
  readonly name?: string;
  readonly email?: string;
  readonly role?: string;
}

const text = (newString: string | undefined) => (newString ? { newString } : undefined);

/** Imports rows with the role "Student" as the default, and updates those who exist. */
function setUp(changes: Record<string, Partial<Person>>) {
  const { school, transport } = testPlatform([peopleAdminManager], { caller: 'helen-marchetti' });
  for (const [hash, change] of Object.entries(changes)) {
    school.people.set(hash, { ...school.people.get(hash)!, ...change });
  }
  const before = new Map(school.people);
  return {
    before,
    people: school.people,
    sync: async (...rows: Row[]) => {
      const refused: string[] = [];
      const responses = createClient(PeopleAdminManager, transport).syncPeopleBulk({
        useRole: 'STUDENT',
        syncRoster: true,
        idField: { case: 'useStudentId', value: true },
        personFields: rows.map(({ studentId, name = '', email = '', role }) => ({
          email,
          studentId: text(studentId),
          firstName: text(name.split(' ')[0]),
          lastName: text(name.split(' ')[1]),
          roleType: text(role),
        })),
      });
      for await (const { error } of responses) if (error) refused.push(error.message);
      const added = [...school.people.values()].filter(({ hash }) => !before.has(hash));
      return { refused, added: added.map(({ studentId }) => studentId) };
    },
  };
}

const SIMILAR = 'Another person has this ID number with more or fewer zeros at its start';
const name = 'Theo Lindqvist';

it.each<[string, Record<string, Partial<Person>>, Row, object]>([
  ['finds the person', {}, { name }, { added: [] }],
  ['refuses another name', {}, { name: 'Thea Lindqvist' }, { refused: [SIMILAR] }],
  ['refuses a row without a name', {}, {}, { refused: [SIMILAR] }],
  [
    'chooses by name between two numbers',
    { 'mei-tanaka': { studentId: '001001' } },
    { name },
    { added: [] },
  ],
  [
    'adds somebody if the number itself was given before',
    { 'mei-tanaka': { studentId: '1001', isArchived: true } },
    { name: 'Theo Lindqvist' },
    { added: ['1001'] },
  ],
])('without the zeros of an ID number, the import %s', async (_, others, row, expected) => {
  const { people, sync } = setUp({ [THEO]: { studentId: '01001', email: '' }, ...others });
  expect(await sync({ studentId: '1001', ...row })).toEqual({
    refused: [],
    added: [],
    ...expected,
  });
  expect(people.get(THEO)!.studentId).toBe('01001');
});

it('never takes a parent or a teacher for the student whose row holds their address', async () => {
  const { people, before, sync } = setUp({ 'kofi-mensah': { studentId: '' } });
  const parent = [...people.values()].find(({ role }) => role === 'PARENT')!;
  const teacher = people.get('clara-whitlock')!;
  const kofi = people.get('kofi-mensah')!;
  const refusal = 'This email address belongs to another person';
  const { refused } = await sync(
    { studentId: '31001', name: 'Nora New', email: parent.email },
    { studentId: '31002', name: 'Nils New', email: teacher.email, role: 'STUDENT_LEADER' },
    { studentId: '31003', name: 'Kofi Mensah', email: kofi.email },
    { name: 'Nora New', email: parent.email },
  );
  expect(refused).toEqual([refusal, refusal, refusal]);
  expect(people.get(parent.hash)).toEqual(before.get(parent.hash));
  expect(people.get(teacher.hash)).toEqual(before.get(teacher.hash));
  expect(people.get(kofi.hash)!.studentId).toBe('31003');
});

it('refuses the second of two siblings with one address, in any order of a later list', async () => {
  const { people, sync } = setUp({});
  const email = 'family@home.example';
  const [anna, ben] = [
    { name: 'Anna New', email },
    { name: 'Ben New', email },
  ];
  for (const rows of [
    [anna, ben],
    [ben, anna],
  ]) {
    expect((await sync(...rows)).refused).toEqual(['This email address belongs to another person']);
    expect([...people.values()].find(one => one.email === email)!.firstName).toBe('Anna');
  }
});

it.each([
  ['the same list', '0', '0'],
  ['the list without the zeros of its ID numbers', '0', ''],
  ['the list with the zeros that this one has lost', '', '0'],
])('adds nobody twice when somebody else imports %s at once', async (_, zeros, otherZeros) => {
  const { sync } = setUp({});
  const listWith = (start: string, name: string) =>
    Array.from({ length: 150 }, (_row, index) => ({
      name,
      studentId: `${start}${40_000 + index}`,
    }));
  const [{ refused }, { added }] = await Promise.all([
    sync(...listWith(zeros, 'José New')),
    sync(...listWith(otherZeros, 'Jose New')),
  ]);
  const numbers = new Set(added.map(Number));
  expect([refused, numbers.size, added.length]).toEqual([[], 150, 150]);
});

it('adds a student once who is on the list with and without the zeros', async () => {
  const { sync } = setUp({});
  const name = 'Nora New';
  const rows = [
    { studentId: '040000', name },
    { studentId: '40000', name },
  ];
  expect(await sync(...rows)).toEqual({ refused: [], added: ['040000'] });
});
