/*
 * Checks how a spreadsheet row is turned into the fields that are sent, and which rows are held
 * back instead. The first two tables go through `toBulkPersonFields`, the last one through
 * `checkPeopleRows`, each with student as the default role.
 */
import { expect, it } from 'vitest';
import type { UploadValues } from '#ui/list-uploader/upload-fields.ts';
import { checkPeopleRows, toBulkPersonFields } from './people-import-rows.ts';

const text = (newString: string) => ({ newString });

// The second entry lists only what differs from an empty row. A middle name is dropped, a single
// name sends no name at all, and a parent's grade is left out if the row also has a student ID.
it.each<[UploadValues, object]>([
  [{ email: 'a@b.example' }, { email: 'a@b.example' }],
  [{ grade: '07' }, { grade: text('7') }],
  [{ grade: '7th' }, { grade: text('7') }],
  [{ grade: 'Grade 8' }, { grade: text('8') }],
  [{ grade: '1ST GRADE' }, { grade: text('1') }],
  [{ grade: 'K' }, { grade: text('K') }],
  [{ grade: 'Grade K' }, { grade: text('Grade K') }],
  [{ role: 'student leader' }, { roleType: text('STUDENT_LEADER') }],
  [
    { role: 'Parent', studentId: '1', grade: '7', birthdate: '2013-03-05' },
    { roleType: text('PARENT') },
  ],
  [
    { role: 'Parent', grade: '7' },
    { roleType: text('PARENT'), grade: text('7') },
  ],
  [{ name: 'Anna Maria Vogt' }, { firstName: text('Anna'), lastName: text('Vogt') }],
  [{ name: 'Anna' }, {}],
  [{ name: 'Haddad, Leila' }, { firstName: text('Leila'), lastName: text('Haddad') }],
  [{ name: 'García López,Ana María' }, { firstName: text('Ana'), lastName: text('García López') }],
  [{ name: 'Haddad,' }, {}],
  [{ name: 'John Smith, Jr.' }, { firstName: text('John'), lastName: text('Smith Jr.') }],
  [{ name: 'Anna Vogt', firstName: 'Ann' }, { firstName: text('Ann') }],
  [{ parentPhones: '555 1, 555 2,' }, { parentPhone: [text('555 1'), text('555 2')] }],
])('sends %j as %j', (row, sent) => {
  const empty = { email: '', group: [], parentEmail: [], parentPhone: [] };
  expect(toBulkPersonFields(row, 'STUDENT')).toEqual({ ...empty, ...sent });
});

// Each text names March 5, 2013. The one with a time is already March 6 in UTC, so it shows that
// the time zone must not shift the day.
it.each([
  '2013-03-05',
  '2013-03-05T23:30:00-08:00',
  '3/5/13',
  '03/05/2013',
  '5.3.2013',
  'March 5, 2013',
  '5-Mar-13',
])('sends the birth date %s as the day that it names', birthdate => {
  expect(toBulkPersonFields({ birthdate }, 'STUDENT').birthdate).toEqual({
    newDate: { year: 2013, month: 3, day: 5 },
  });
});

// "Spring 5, 2013" looks like a month name followed by a day, but "spr" is no month. "2113-03-05"
// is a real day, only in the future.
it.each<UploadValues>([
  { birthdate: '2013-02-30' },
  { birthdate: '25/3/2013' },
  { birthdate: '41338' },
  { birthdate: '2113-03-05' },
  { birthdate: 'Spring 5, 2013' },
  { role: 'Pupil' },
  { email: '', role: 'Parent', studentId: '1' },
  { parentEmails: 'carl@home.example, eva' },
])('holds back %j', row => {
  // The faulty row comes second, so index 1 also shows that the good row has no error. The
  // expected field is the first key of the row, so a new case has to begin with the field at
  // fault.
  expect(checkPeopleRows([{ role: 'Student' }, row], 'STUDENT').rowErrors).toMatchObject([
    { recordIndex: 1, field: Object.keys(row)[0] },
  ]);
});
