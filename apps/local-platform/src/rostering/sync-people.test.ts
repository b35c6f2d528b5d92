/*
 * Imports lists into a test school and checks who is found, added, updated or refused. `setUp`
 * changes some people, copies the map of people, and returns a `sync` that sends rows through the
 * client and gathers the streamed answers. The school keeps its state between calls of `sync`, so
 * several tests send a list twice to show that a later import finds the same people again. Those
 * who were added are counted from `setUp` on, not from the previous import. One test skips the
 * import and asks `toUpdate` directly.
 */
import { create } from '@bufbuild/protobuf';
import { createClient } from '@connectrpc/connect';
import { expect, it } from 'vitest';
import { toDate } from '#domain/date/proto-date-converters.ts';
import { BulkPersonFieldsSchema } from '#generated/people';
import { PeopleAdminManager } from '#generated/services/people_admin_manager';
import { peopleAdminManager } from '../people/people-admin-manager.ts';
import type { Person } from '../school.ts';
import { testPlatform } from '../test-platform.ts';
import { toUpdate } from './row-fields.ts';

const THEO = 'theo-lindqvist';

/**
 * A name is a single string here. `sync` splits it at the spaces, sends the first word as the
 * first name and the second as the last name, and drops any others.
 */
interface Row {
  readonly studentId?: string;
  readonly name?: string;
  readonly email?: string;
  readonly role?: string;
}

/**
 * An empty value becomes a missing field, so the row says nothing about it.
 */
const text = (newString: string | undefined) => (newString ? { newString } : undefined);

/** Imports rows with the role "Student" as the default, and updates those who exist. */
function setUp(changes: Record<string, Partial<Person>>) {
  const { school, transport } = testPlatform([peopleAdminManager], { caller: 'helen-marchetti' });
  for (const [hash, change] of Object.entries(changes)) {
    school.people.set(hash, { ...school.people.get(hash)!, ...change });
  }
  // The copy is made after the changes, so it holds the people as the import meets them, and it
  // doesn't gain those whom an import adds.
  const before = new Map(school.people);
  return {
    before,
    school,
    people: school.people,
    // Sends the rows as one import and reads the stream to its end, since the import does its work
    // while its messages are being read.
    sync: async (...rows: Row[]) => {
      const refused: string[] = [];
      let totalWithoutEmail = 0;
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
      for await (const response of responses) {
        if (response.error) refused.push(response.error.message);
        // The server sends running totals, so the last message has the final count.
        ({ totalWithoutEmail } = response);
      }
      // This compares with the state at `setUp`, so a second import of the same list still reports
      // those whom the first one added.
      const added = [...school.people.values()].filter(({ hash }) => !before.has(hash));
      return { refused, added: added.map(({ studentId }) => studentId), totalWithoutEmail };
    },
  };
}

const name = 'Theo Lindqvist';

// The columns are the title, changes to other people, the row without its number, and what differs
// from the default of nobody refused and nobody added.
it.each<[string, Record<string, Partial<Person>>, Row, object]>([
  ['finds the person', {}, { name }, { added: [] }],
  ['finds the person of a row without a name', {}, {}, { added: [] }],
  [
    'refuses another name',
    {},
    { name: 'Zed New' },
    { refused: ['This ID number belongs to another person'] },
  ],
  [
    'chooses by name between two numbers',
    { 'mei-tanaka': { studentId: '001001' } },
    { name },
    { added: [] },
  ],
  [
    'finds the person although somebody who has left had the number itself',
    { 'mei-tanaka': { studentId: '1001', isArchived: true } },
    { name },
    { added: [] },
  ],
])('without the zeros of an ID number, the import %s', async (_, others, row, expected) => {
  // Theo has no address here, so just the number and the name can lead to him. The list has 1001
  // where the school has 01001.
  const { people, sync } = setUp({ [THEO]: { studentId: '01001', email: '' }, ...others });
  expect(await sync({ studentId: '1001', ...row })).toMatchObject({
    refused: [],
    added: [],
    ...expected,
  });
  // The shorter number of the list must not replace the stored one.
  expect(people.get(THEO)!.studentId).toBe('01001');
});

it('never takes a parent or a teacher for the student whose row holds their address', async () => {
  // Kofi has no number, so his row must find him by name and address and fill it in. Mei is
  // READ_ONLY, which counts as a student when an address belongs to somebody else.
  const { people, before, sync } = setUp({
    'kofi-mensah': { studentId: '' },
    'mei-tanaka': { role: 'READ_ONLY' },
  });
  const parent = [...people.values()].find(({ role }) => role === 'PARENT')!;
  const teacher = people.get('clara-whitlock')!;
  const kofi = people.get('kofi-mensah')!;
  const refusal = 'This email address belongs to another person';
  const theo = people.get(THEO)!;
  // Nora and Nils are added without the address, and Theo and Mei are found by their numbers and
  // keep their own. That makes four rows without an email. Kofi's address is his own, and the last
  // row has no number to stand on, so it is refused.
  const rows = [
    { studentId: '31001', name: 'Nora New', email: parent.email },
    { studentId: '31002', name: 'Nils New', email: teacher.email, role: 'STUDENT_LEADER' },
    { studentId: '31003', name: 'Kofi Mensah', email: kofi.email },
    { studentId: theo.studentId, name, email: parent.email },
    { studentId: before.get('mei-tanaka')!.studentId, name: 'Mei Tanaka', email: parent.email },
    { name: 'Nora New', email: parent.email },
  ];
  const result = { refused: [refusal], added: ['31001', '31002'], totalWithoutEmail: 4 };
  expect(await sync(...rows)).toEqual(result);
  // The second import must find Nora and Nils by their new numbers, and come to the same totals.
  expect(await sync(...rows)).toEqual(result);
  expect(people.get(THEO)).toEqual(theo);
  expect(people.get(parent.hash)).toEqual(before.get(parent.hash));
  expect(people.get(teacher.hash)).toEqual(before.get(teacher.hash));
  expect(people.get(kofi.hash)!.studentId).toBe('31003');
});

it('gives parents on a list with the ID numbers of their children no number', async () => {
  const { people, before, sync } = setUp({});
  const { studentId } = people.get(THEO)!;
  const eva = { name: 'Eva New', email: 'eva@home.example', role: 'PARENT' };
  // The import drops the number from a parent's row. Both rows of Eva therefore mean one person
  // without a number, and 31001 stays free for Nora.
  const rows = [
    { ...eva, studentId },
    { ...eva, studentId: '31001' },
    { name: 'Nora New', studentId: '31001' },
  ];
  expect(await sync(...rows)).toMatchObject({ refused: [], added: ['', '31001'] });
  expect(people.get(THEO)).toEqual(before.get(THEO));
});

it('keeps the account of a sister whose address is in the row of her brother', async () => {
  const email = 'family@home.example';
  const { people, sync } = setUp({ [THEO]: { email } });
  const ben = { name: 'Ben Lindqvist', studentId: '88001', email };
  // Ben is added by the first import and found by the second. Both times the address stays with
  // Theo, so both count one row without an email.
  for (const totalWithoutEmail of [1, 1]) {
    expect(await sync(ben)).toMatchObject({ refused: [], added: ['88001'], totalWithoutEmail });
    expect(people.get(THEO)).toMatchObject({ firstName: 'Theo', email });
  }
});

it('adds a child whose family has its address at another Sorla, but nobody who may be that child', async () => {
  const email = 'family@home.example';
  const { school, people, sync } = setUp({ [THEO]: { email: '' } });
  // Leo is a student of another school in the region, and the family's address is stored there
  // with him.
  const other = school.region.schools.find(one => one !== school)!;
  const leo = { firstName: 'Leo', lastName: 'Lindqvist', studentId: '77001', email };
  const [student] = [...other.people.values()].filter(({ role }) => role === 'STUDENT');
  other.people.set(student!.hash, { ...student!, ...leo });

  const { studentId } = people.get(THEO)!;
  // Ben and Theo can't be Leo, so their rows go through without the address, which makes two.
  // Either row of Leo may mean the child at the other school, so both are refused.
  expect(
    await sync(
      { name: 'Ben Lindqvist', studentId: '88001', email },
      { name: 'Theo Lindqvist', studentId, email },
      { name: 'Leo Lindqvist', studentId: '88002', email },
      { name: 'Leo Lindqvist', email },
    ),
  ).toEqual({
    refused: Array(2).fill('This email address belongs to another person'),
    added: ['88001'],
    totalWithoutEmail: 2,
  });
  // The address must not reach anybody at this school, not even for the rows that were accepted.
  expect([...people.values()].some(one => one.email === email)).toBe(false);
});

it('adds both of two sisters whose names and address are alike', async () => {
  const { sync } = setUp({});
  const sister = { name: 'María Reyes', email: 'family@home.example' };
  // Just the number tells the sisters apart, so the second import has to match each row by it.
  const rows = ['88001', '88002'].map(studentId => ({ ...sister, studentId }));
  const both = { refused: [], added: ['88001', '88002'] };
  expect(await sync(...rows)).toMatchObject(both);
  expect(await sync(...rows)).toMatchObject(both);
});

it('adds a student who returns only once, and keeps the longer number', async () => {
  // The archived account has the same number and name, but the student who returns gets a new
  // account, which the later rows must then find.
  const { sync } = setUp({ [THEO]: { studentId: '055003', isArchived: true } });
  for (const studentId of ['55003', '055003', '55003']) {
    const { refused, added } = await sync({ studentId, name, email: 'theo@home.example' });
    // Number turns a list of one ID into its value, so ['55003'] and ['055003'] both give 55003.
    // Two IDs would give NaN.
    expect([refused, Number(added), added.length]).toEqual([[], 55003, 1]);
  }
  // A sync without rows changes nobody, and just reports who has been added so far. The zero from
  // the second list has stayed, although the third lacked it.
  expect((await sync()).added).toEqual(['055003']);
});

it('finds nothing to change in a row that says nothing new', () => {
  const theo = setUp({}).people.get(THEO)!;
  const row = create(BulkPersonFieldsSchema, {
    firstName: text(theo.firstName),
    studentId: text(theo.studentId),
    roleType: text(theo.role),
    birthdate: { newDate: toDate(theo.birthdate!) },
  });
  // Undefined tells the import to skip the update of this person.
  expect(toUpdate(row, theo.email, [], theo)).toBeUndefined();
});

it('never replaces a name by a shorter one', async () => {
  const stored = { firstName: 'Ana María', lastName: 'García López' };
  const { people, sync } = setUp({ [THEO]: stored });
  const { studentId } = people.get(THEO)!;
  // These names are shorter, exchanged or without accents, and each shares a part of the first and
  // of the last name with the stored ones, so nothing may change.
  for (const listed of ['Ana López', 'GARCIA Ana', 'García-Pérez Ana'])
    await sync({ studentId, name: listed });
  expect(people.get(THEO)).toMatchObject(stored);
  // Pérez shares nothing with García López, so the last name is new. Ana is just a shorter form of
  // Ana María, so the first name stays.
  await sync({ studentId, name: 'Ana Pérez' });
  expect(people.get(THEO)).toMatchObject({ ...stored, lastName: 'Pérez' });
});

it('corrects how a name is written, and the columns of a list that had exchanged them', async () => {
  const { people, sync } = setUp({ [THEO]: { firstName: 'NUNEZ', lastName: 'JOSE' } });
  const { studentId } = people.get(THEO)!;
  // The first list puts the names into their columns and adds the accents. The other two lack
  // accents or have the columns exchanged, and must not undo that.
  for (const listed of ['José Núñez', 'Jose Nunez', 'NÚÑEZ JOSÉ']) {
    await sync({ studentId, name: listed });
    expect(people.get(THEO)).toMatchObject({ firstName: 'José', lastName: 'Núñez' });
  }
});

// The last column is the role after the import, or "refused". A higher or special role survives a
// plainer one on the list, as when a manager is listed as staff, but a teacher can become staff or
// a manager. Somebody on the staff is refused as a parent.
it.each<[hash: string, role: Person['role'], listed: string, after: string]>([
  ['helen-marchetti', 'OWNER', 'STAFF', 'OWNER'],
  ['clara-whitlock', 'OWNER', 'TEACHER', 'OWNER'],
  ['clara-whitlock', 'MANAGER', 'STAFF', 'MANAGER'],
  ['clara-whitlock', 'MANAGER', 'PARENT', 'refused'],
  ['clara-whitlock', 'TEACHER', 'PARENT', 'refused'],
  ['clara-whitlock', 'TEACHER', 'STAFF', 'STAFF'],
  ['clara-whitlock', 'TEACHER', 'MANAGER', 'MANAGER'],
  ['clara-whitlock', 'PARENT', 'TEACHER', 'TEACHER'],
  [THEO, 'STUDENT_LEADER', 'STUDENT', 'STUDENT_LEADER'],
  [THEO, 'READ_ONLY', 'STUDENT', 'READ_ONLY'],
])('%s with the role %s is listed as %s: %s', async (hash, role, listed, after) => {
  const { people, before, sync } = setUp({ [hash]: { role, studentId: '90001' } });
  const person = before.get(hash)!;
  const isRefused = after === 'refused';
  // The refused rows list a parent, whose number the import drops, so only the name and the
  // person's own address can lead to them. The other rows are found by the number, and their new
  // address shows that the update went through.
  const email = isRefused ? person.email : 'new@school.example';
  const changed = { ...person, role: after, email };
  const { firstName, lastName, studentId } = person;
  const row = { studentId, name: `${firstName} ${lastName}`, email, role: listed };
  const refusal = 'Somebody with this name and email address has another role';
  expect(await sync(row)).toMatchObject({ refused: isRefused ? [refusal] : [], added: [] });
  expect(people.get(hash)).toMatchObject(isRefused ? person : changed);
});

it('updates a teacher whom the list names as a parent before', async () => {
  const hash = 'clara-whitlock';
  const { people, before, sync } = setUp({});
  const row = { name: 'Clara Whitlock', email: before.get(hash)!.email };
  // The first row is refused because a teacher must not become a parent. It must not count as
  // Clara's own row either, or the second row couldn't update her.
  const rows = [
    { ...row, role: 'PARENT' },
    { ...row, role: 'STAFF', studentId: '90001' },
  ];
  expect((await sync(...rows)).refused).toHaveLength(1);
  expect(people.get(hash)).toMatchObject({ role: 'STAFF', studentId: '90001' });
});

it('refuses the second of two siblings with one address, in any order of a later list', async () => {
  const { people, sync } = setUp({});
  const email = 'family@home.example';
  const [anna, ben] = [
    { name: 'Anna New', email },
    { name: 'Ben New', email },
  ];
  // The first list gives Anna the address. In the second list Ben comes first, but she already
  // holds it, so he is still the one who is refused.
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
  // As numbers, 040000 and 40000 are the same. A set of 150 shows that nobody is missing, and a
  // list of 150 that nobody was added twice.
  const numbers = new Set(added.map(Number));
  expect([refused, numbers.size, added.length]).toEqual([[], 150, 150]);
});

it('adds a student once who is on the list with and without the zeros', async () => {
  const { sync } = setUp({});
  const name = 'Nora New';
  // The second row must find the person whom the first one has just added, and leave the longer
  // number in place.
  const rows = [
    { studentId: '040000', name },
    { studentId: '40000', name },
  ];
  expect(await sync(...rows)).toMatchObject({ refused: [], added: ['040000'] });
});

// A number in `wanted` points to the person whose old value is taken, and a string is a new value.
// With [1, 0, 2], Theo and Mei exchange theirs and Kofi keeps his own.
it.each<[about: string, field: 'email' | 'studentId', wanted: readonly (number | string)[]]>([
  ['two exchange their addresses', 'email', [1, 0, 2]],
  ['three pass their addresses on', 'email', [1, 2, 0]],
  ['one gets the address of another who gets a new one', 'email', [1, 'new@home.example', 2]],
  ['two exchange their ID numbers', 'studentId', [1, 0, 2]],
  ['three pass their ID numbers on', 'studentId', [2, 0, 1]],
])('corrects the list of a school in which %s', async (_, field, wanted) => {
  const hashes = [THEO, 'mei-tanaka', 'kofi-mensah'];
  const { people, sync } = setUp({});
  const before = hashes.map(hash => people.get(hash)!);
  const after = wanted.map(one => (typeof one === 'number' ? before[one]![field] : one));
  const rows = before.map(({ firstName, lastName, studentId, email }, index) => ({
    ...{ name: `${firstName} ${lastName}`, studentId, email },
    [field]: after[index],
  }));
  // When Theo's row is read, Mei may still hold the value that he is to get. The import has to
  // free it beforehand, without a refusal and without dropping an address.
  expect(await sync(...rows)).toEqual({ refused: [], added: [], totalWithoutEmail: 0 });
  expect(hashes.map(hash => people.get(hash)![field])).toEqual(after);
});

it('gives nobody an address whose holder has to keep it', async () => {
  const { school, people, sync } = setUp({});
  const [theo, mei] = [people.get(THEO)!, people.get('mei-tanaka')!];
  const other = school.region.schools.find(one => one !== school)!;
  // Mei is now at another school as well, where her address stays in use whatever this list says.
  other.people.set(mei.hash, mei);
  await sync(
    { name, studentId: theo.studentId, email: mei.email },
    { name: 'Mei Tanaka', studentId: mei.studentId, email: theo.email },
  );
  // Theo can't have Mei's address, so she must not lose it or take his. Half of the exchange would
  // be worse than none.
  expect([people.get(THEO), people.get(mei.hash)]).toMatchObject([theo, mei]);
});
