/*
 * Checks how a row of a list is matched with the people of a school, without running an import. A
 * match takes two steps: `findClearRows` first looks at the whole list for people whom a row
 * clearly names, and `whoIsThisRow` then decides about one row with that knowledge. A table tests
 * single rows against a small fixed school, a second one adds a competing row, and random lists
 * check that no row is taken for the wrong person.
 */
import { expect, it } from 'vitest';
import { createRandom } from '../seed/create-random.ts';
import { type Identity, findClearRows, whoIsThisRow } from './who-is-this-row.ts';

/**
 * An empty field means that the value is unknown. Rows and people are spread over this, so whoever
 * has no role of their own is a student.
 */
const BLANK: Identity = {
  studentId: '',
  email: '',
  firstName: '',
  lastName: '',
  role: 'STUDENT',
  grade: '',
  birthdate: undefined,
};
/**
 * Months count from zero, so these are 5 March and 9 August 2013.
 */
const [BORN, OTHER_DAY] = [new Date(2013, 2, 5), new Date(2013, 7, 9)];
const FAMILY = 'reyes@home.example';
/**
 * Two first names and two last names leave room for rows that give just a part of them.
 */
const ANA = { firstName: 'Ana María', lastName: 'Reyes López' };

/**
 * First names must stay unique here, because `decide` reports a person by the first name.
 */
const PEOPLE: readonly Identity[] = [
  { ...BLANK, ...ANA, studentId: '00123', email: FAMILY, grade: '7', birthdate: BORN },
  // His address and grade are unknown.
  { ...BLANK, firstName: 'Robert', lastName: 'Hill', studentId: '00200' },
  // She has no number yet.
  { ...BLANK, firstName: 'Mei', lastName: 'Tanaka', email: 'mei@home.example', grade: '3' },
  {
    ...{ ...BLANK, firstName: 'Tom', lastName: 'Green', role: 'PARENT' },
    ...{ studentId: '300', email: 'tom@home.example' },
  },
  // She was once imported as a student by mistake.
  { ...BLANK, firstName: 'Ida', lastName: 'Berg', email: 'ida@school.example' },
  { ...BLANK, firstName: 'Bill', lastName: 'Ward', email: 'ward@school.example', role: 'TEACHER' },
  // Two people whose numbers differ only by a zero.
  { ...BLANK, firstName: 'Jo', lastName: 'Park', studentId: '555' },
  { ...BLANK, firstName: 'Lu', lastName: 'Moss', studentId: '0555' },
];
const school = PEOPLE.map((person, at) => ({ ...person, hash: String(at) }));

const OTHER_ROLE = 'Somebody with this name and email address has another role';
const NAMESAKE = 'Somebody with this name has another ID number or email address';
const OTHER_NUMBER = 'This ID number belongs to another person';
const OTHER_EMAIL = 'This email address belongs to another person';

// The last column is the first name of the person found, "new", or the reason for refusing the
// row. Values that a row leaves out are unknown, and nobody has the number 9 or the address a@b,
// so those stand for new ones. The cases come in groups: the name together with the number or the
// address, the name without either, the number with another name, and the address with another
// name. Several titles name two readings, as in "or a sister", and such rows are refused unless
// the other values settle it.
it.each<[about: string, row: Partial<Identity>, is: string]>([
  // The name, with the number or the address.
  ['the same number and name', { ...ANA, studentId: '00123' }, 'Ana María'],
  [
    'a number without its zeros, and a cut name without accents',
    { studentId: '123', firstName: 'ANA', lastName: 'LOPEZ' },
    'Ana María',
  ],
  [
    'the two names in each other’s column',
    { studentId: '123', firstName: 'Reyes', lastName: 'Ana' },
    'Ana María',
  ],
  [
    'a corrected number beside the same address',
    { ...ANA, studentId: '9', email: FAMILY },
    'Ana María',
  ],
  [
    'a name beside a number that two people have',
    { studentId: '555', firstName: 'Lu', lastName: 'Moss' },
    'Lu',
  ],
  [
    'a son with the name and the address of his father',
    { studentId: '9', firstName: 'Tom', lastName: 'Green, Jr.', email: 'tom@home.example' },
    OTHER_ROLE,
  ],
  [
    'the right role of a teacher who was imported as a student',
    { firstName: 'Ida', lastName: 'Berg', email: 'ida@school.example', role: 'TEACHER' },
    'Ida',
  ],

  [
    'a corrected number beside the same address in a much lower grade, or a sister',
    { studentId: '9', email: FAMILY, firstName: 'Ana', lastName: 'Reyes', grade: 'K' },
    NAMESAKE,
  ],
  [
    'a teacher who has the name and the address of her daughter',
    { ...ANA, email: FAMILY, role: 'TEACHER' },
    OTHER_ROLE,
  ],

  // The name without either.
  [
    'a new number and address',
    { ...ANA, studentId: '9', email: 'a@b', birthdate: BORN },
    'Ana María',
  ],
  ['a new number and no address', { ...ANA, studentId: '9' }, NAMESAKE],
  ['a namesake with another number and address', { ...ANA, studentId: '9', email: 'a@b' }, 'new'],
  ['a namesake with another birth date', { ...ANA, studentId: '9', birthdate: OTHER_DAY }, 'new'],
  ['a namesake in another grade', { ...ANA, studentId: '9', grade: '11' }, 'new'],

  [
    'a parent with the name of another family',
    { firstName: 'Tom', lastName: 'Green', email: 'a@b', role: 'PARENT' },
    'new',
  ],
  [
    'a parent who is also a teacher, or has the name of one',
    { firstName: 'Bill', lastName: 'Ward', email: 'a@b', role: 'PARENT' },
    NAMESAKE,
  ],
  [
    'a teacher who has a new address, or a namesake',
    { firstName: 'Bill', lastName: 'Ward', email: 'a@b', role: 'TEACHER' },
    NAMESAKE,
  ],

  // The number with another name.
  [
    'a brother’s name beside the number of his much older sister',
    { studentId: '123', firstName: 'Leo', lastName: 'Reyes', grade: '2' },
    OTHER_NUMBER,
  ],
  ['a nickname', { studentId: '200', firstName: 'Bob', lastName: 'Hill' }, 'Robert'],
  ['a new last name', { studentId: '200', firstName: 'Robert', lastName: 'Stone' }, 'Robert'],
  ['a number alone', { studentId: '200' }, 'Robert'],
  ['a number and a new last name alone', { studentId: '200', lastName: 'Stone' }, 'Robert'],
  ['a number and a corrected birth date', { studentId: '123', birthdate: OTHER_DAY }, 'Ana María'],
  ['a parent beside the number of a child', { studentId: '200', role: 'PARENT' }, OTHER_NUMBER],
  [
    'a father who has the name of his son, beside the number of the son',
    { studentId: '200', firstName: 'Robert', lastName: 'Hill', role: 'PARENT' },
    OTHER_NUMBER,
  ],
  ['a child beside the number of a parent', { studentId: '300' }, OTHER_NUMBER],
  [
    'a teacher without a name beside the number of a student',
    { studentId: '200', email: 'a@b', role: 'TEACHER' },
    OTHER_NUMBER,
  ],
  [
    'a number alone that two people have',
    { studentId: '555' },
    'More than one person fits this row',
  ],
  [
    'a number with an unknown name',
    { studentId: '200', firstName: 'Zed', lastName: 'New' },
    OTHER_NUMBER,
  ],
  [
    'the number of a sister by mistake',
    { studentId: '123', firstName: 'Leo', lastName: 'Reyes', birthdate: OTHER_DAY },
    OTHER_NUMBER,
  ],

  // The address with another name.
  [
    'a sister with a similar first name',
    { studentId: '9', email: FAMILY, firstName: 'Ana Lucía', lastName: 'Reyes' },
    'new',
  ],
  [
    'a first number and a nickname, or a sister',
    { studentId: '9', email: 'mei@home.example', firstName: 'May', lastName: 'Tanaka' },
    OTHER_EMAIL,
  ],
  [
    'a first number and the address of a much older sister',
    { studentId: '9', email: 'mei@home.example', firstName: 'Ken', lastName: 'Tanaka', grade: '6' },
    'new',
  ],
  [
    'a child of another name in the same family',
    { studentId: '9', email: FAMILY, firstName: 'Leo', lastName: 'Braun' },
    'new',
  ],
  [
    'a first number and a new last name',
    { studentId: '9', email: 'mei@home.example', firstName: 'Mei', lastName: 'Sato' },
    'Mei',
  ],
  ['an address alone', { email: FAMILY }, 'Ana María'],
  [
    'the address of somebody else',
    { email: FAMILY, firstName: 'Zed', lastName: 'New' },
    OTHER_EMAIL,
  ],
  [
    'a brother with the address of the family',
    { studentId: '9', email: FAMILY, firstName: 'Leo', lastName: 'Reyes' },
    'new',
  ],
  [
    'the legal name of a teacher beside the same address',
    { firstName: 'William', lastName: 'Ward', email: 'ward@school.example', role: 'STAFF' },
    'Bill',
  ],
  [
    'a parent with the last name and the address of another one',
    { firstName: 'Eva', lastName: 'Green', email: 'tom@home.example', role: 'PARENT' },
    OTHER_EMAIL,
  ],
  [
    'a child with the address of a parent',
    { studentId: '9', email: 'tom@home.example', firstName: 'Eva', lastName: 'Green' },
    'new',
  ],
  [
    'a child without a number, with the address of a parent',
    { email: 'tom@home.example', firstName: 'Eva', lastName: 'Green' },
    OTHER_EMAIL,
  ],

  ['somebody unknown', { studentId: '9', firstName: 'Zed', lastName: 'New' }, 'new'],
  ['neither a number nor an address', ANA, 'A person needs an email address or an ID number'],
])('decides about a row with %s', (_, row, expected) => {
  expect(decide({ ...BLANK, ...row })).toBe(expected);
});

// Each row is tested twice: alone, and beside a row that has Ana's full name and her number.
it.each<[row: Partial<Identity>, refusal: string]>([
  [
    { studentId: '123', firstName: 'Leo', lastName: 'Reyes' },
    'Somebody else on this list has the same ID number',
  ],
  [{ email: FAMILY, firstName: 'Ana', lastName: 'Sol' }, OTHER_EMAIL],
])('takes %j for nobody whom another row names', (row, refusal) => {
  // Alone, the number or the address is enough to take the row for Ana under a changed name.
  expect(decide({ ...BLANK, ...row })).toBe('Ana María');
  // Now another row is clearly hers, so this one must mean somebody else who has her number or
  // address by mistake.
  expect(decide({ ...BLANK, ...row }, { ...BLANK, ...ANA, studentId: '123' })).toBe(refusal);
});

/** How lists and single rows differ from what the school knows. */
const LISTS: readonly ((row: Identity) => Partial<Identity>)[] = [
  () => ({}),
  ({ email, lastName }) => ({ email: email || `${lastName}@home.example` }),
  ({ email, firstName, lastName }) => ({
    firstName: firstName.split(' ')[0]!,
    email: email || `${lastName}@home.example`,
  }),
  ({ studentId }) => ({ studentId: studentId.replace(/^0+/, ''), birthdate: undefined }),
  ({ firstName, lastName }) => ({ firstName: lastName, lastName: firstName.split(' ')[0]! }),
  ({ studentId }) => (studentId ? { email: '', grade: '' } : {}),
  ({ email }) => (email ? { studentId: '', birthdate: undefined } : {}),
];
/**
 * Twelve of the sixteen entries change nothing. The others give a nickname, a new last name,
 * another number or another address, and each leaves a value by which the person can still be
 * found: a new number needs an address beside it, and a new address needs a number.
 */
const ROWS: readonly ((row: Identity) => Partial<Identity>)[] = [
  ...Array.from({ length: 12 }, () => () => ({})),
  ({ studentId }) => (studentId ? { firstName: 'Nick' } : {}),
  ({ studentId }) => (studentId ? { lastName: 'Newly-Wed' } : {}),
  ({ studentId, email }) => (email ? { studentId: `7${studentId}` } : {}),
  ({ studentId, lastName }) => (studentId ? { email: `${lastName}@home.example` } : {}),
];

it('takes nobody for somebody else, and adds nobody twice, on random lists', () => {
  // The seed is fixed, so a failure comes back with the same lists.
  const random = createRandom('lists');
  // Neighbours in this list become siblings, three to a family. The first family gets Ana María,
  // Ben and Ana Lucía, and the second has Mohammed Ali and Mohammed Omar, so similar first names
  // meet under one last name and sometimes one address.
  const names = ['Ana María', 'Ben', 'Ana Lucía', 'Cleo', 'Mohammed Ali', 'Mohammed Omar', 'José'];
  const families = ['Reyes López', 'Hill', 'Al-Sayed', 'Al-Khatib', 'Lee', 'Núñez', 'O’Brien'];
  const results = { right: 0, refused: 0, wrong: [] as unknown[] };

  for (let list = 0; list < 8; list++) {
    // One child of each family has the address of the family.
    const people = Array.from({ length: 21 }, (_, at) => {
      // Positions 0 to 2 belong to the first family, 3 to 5 to the second, and so on, which gives
      // 21 children in seven families.
      const lastName = families[Math.floor(at / 3)]!;
      // The birth year follows from the grade, so the two never contradict each other. A child in
      // grade 7 at position 20 is born on 20 September 2012, if the date is known.
      const grade = random.below(12) + 1;
      return {
        ...BLANK,
        hash: String(at),
        firstName: names[at % names.length]!,
        lastName,
        studentId: `00${100 + at}`,
        email: at % 3 ? random.pick(['', `${at}@school.example`]) : `${lastName}@home.example`,
        grade: String(grade),
        birthdate: random.pick([undefined, new Date(2019 - grade, at % 12, at)]),
      };
    });
    // A draw of 0 leaves a person out, about one in five. Their rows must come out as new, even
    // beside siblings whom the school knows.
    const known = people.filter(() => random.below(5));
    // One change applies to the whole list, as when a school's export drops the zeros or exchanges
    // the columns of the names.
    const change = random.pick(LISTS);
    const rows = people.map(person => {
      // The change to the single row comes first, and the change to the list works on its result
      // and wins where both set a field. The person stays beside the row as the right answer.
      const row = { ...person, ...random.pick(ROWS)(person) };
      return { person, row: { ...row, ...change(row) } };
    });
    // Every row gets all known people as candidates, so nothing is filtered by number beforehand.
    const clearRows = findClearRows(
      rows.map(({ row }) => row),
      () => known,
    );
    for (const { person, row } of rows) {
      const owner = whoIsThisRow(row, known, clearRows);
      const found = owner.is === 'known' ? owner.person : undefined;
      // A refusal is not a mistake, since it changes nobody, but it is counted. A row is right if
      // it finds its own person, or nobody when that person is unknown. Finding nobody for a known
      // person is wrong too, because it would add them twice.
      if (owner.is === 'refused') results.refused++;
      else if (found === (known.includes(person) ? person : undefined)) results.right++;
      else results.wrong.push({ person, row, found });
    }
  }
  expect(results.wrong).toEqual([]);
  // Without this limit, refusing every row would pass. Of the 168 rows, at most 7 may be refused
  // when none is wrong: 7 / 161 is below 0.05, and 8 / 160 is not.
  expect(results.refused / results.right).toBeLessThan(0.05);
});

/**
 * Puts the row on a list with the others, as in an import where a row is also part of what
 * `findClearRows` sees, and turns the decision into one string that a table can hold.
 */
function decide(row: Identity, ...others: Identity[]): string {
  const clearRows = findClearRows([row, ...others], () => school);
  const owner = whoIsThisRow(row, school, clearRows);
  if (owner.is === 'known') return owner.person.firstName;
  return owner.is === 'refused' ? owner.reason : 'new';
}
