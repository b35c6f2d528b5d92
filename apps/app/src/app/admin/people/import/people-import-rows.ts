import { isEmail } from '#domain/email/is-email.ts';
import { splitName } from '#domain/name-search/split-name.ts';
import { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import {
  type ListUploaderValidation,
  UploadFields,
  type UploadValues,
} from '#ui/list-uploader/upload-fields.ts';
import { toDeltas } from '#wire/delta/to-deltas.ts';
import { ImportRowMessages } from './import-people-messages.ts';
import { parseCalendarDay } from './parse-calendar-day.ts';

export const PEOPLE_IMPORT_FIELDS = (
  [
    ...['email', 'studentId', 'role', 'grade', 'name', 'firstName', 'lastName', 'phoneNumber'],
    ...['groups', 'birthdate', 'displayName', 'password', 'idField1', 'idField2'],
    ...['parentEmails', 'parentPhones'],
  ] as const
).map(key => UploadFields[key]);

const ROLE_TYPES = new Map(Object.values(SorlaRoleType).map(type => [lettersOf(type), type]));

/** A file may contain the name of a role, such as "Student Leader", or its type. */
const toRoleType = (text: string) => ROLE_TYPES.get(lettersOf(text));

function lettersOf(text: string): string {
  return text.toLowerCase().replace(/[^a-z]/g, '');
}

/** Parents are listed with the ID numbers of their children, so only their address identifies them. */
export const isParent = (role: string | undefined, defaultRole: string): boolean =>
  (role ? toRoleType(role) : defaultRole) === SorlaRoleType.PARENT;

/** Beside the ID number of a child, the grade and the birth date are the child's too. */
const ownFields = (row: UploadValues, defaultRole: string): UploadValues =>
  row.studentId && isParent(row.role, defaultRole) ? {} : row;

const splitList = (text = ''): string[] => text.split(',').flatMap(piece => piece.trim() || []);

/**
 * Finds the errors that can be recognized without the backend, while the user can still correct the
 * row.
 */
export function checkPeopleRows(
  rows: readonly UploadValues[],
  defaultRole: string,
): ListUploaderValidation {
  const rowErrors = rows.flatMap((row, recordIndex) => {
    const { email, role, parentEmails } = row;
    const { birthdate } = ownFields(row, defaultRole);
    const birthday = birthdate && parseCalendarDay(birthdate);
    const errors = [
      ['email', email && !isEmail(email) && ImportRowMessages.INVALID_EMAIL],
      ['email', !email && isParent(role, defaultRole) && ImportRowMessages.PARENT_WITHOUT_EMAIL],
      ['role', role && !toRoleType(role) && ImportRowMessages.UNKNOWN_ROLE],
      ['birthdate', birthdate && !birthday && ImportRowMessages.INVALID_BIRTHDATE],
      ['birthdate', birthday && birthday > new Date() && ImportRowMessages.FUTURE_BIRTHDATE],
      [
        'parentEmails',
        !splitList(parentEmails).every(isEmail) && ImportRowMessages.INVALID_PARENT_EMAIL,
      ],
    ] as const;
    return errors.flatMap(([field, message]) => (message ? { recordIndex, field, message } : []));
  });
  return { formatErrors: [], rowErrors };
}

/** Empty cells are not sent, so these fields stay as they are. */
export function toBulkPersonFields(row: UploadValues, defaultRole: string) {
  const { displayName, phoneNumber, password, idField1, idField2 } = row;
  const { studentId, grade, birthdate } = ownFields(row, defaultRole);
  return {
    email: row.email ?? '',
    ...toDeltas({
      studentId,
      displayName,
      phoneNumber,
      password,
      idField1,
      idField2,
      ...namesOf(row),
      roleType: row.role && toRoleType(row.role),
      grade: grade && toGrade(grade),
      birthdate: birthdate ? parseCalendarDay(birthdate) : undefined,
    }),
    group: [...(row.groups ?? [])],
    parentEmail: splitList(row.parentEmails).map(newString => ({ newString })),
    parentPhone: splitList(row.parentPhones).map(newString => ({ newString })),
  };
}

/** Returns the number in "07", "7th" or "Grade 7". Any other text stays as it is. */
function toGrade(text: string): string {
  const number = /^(?:grade )?(\d+(?:\.\d+)?)(?:st|nd|rd|th)?(?: grade)?$/i.exec(text)?.[1];
  return number ? String(Number(number)) : text;
}

/** Returns the first word of the first name, because full names in lists contain middle names. */
function namesOf({ firstName, lastName, name = '' }: UploadValues) {
  if (firstName || lastName) return { firstName, lastName };
  const full = splitName(name);
  return full.firstName ? { ...full, firstName: full.firstName.split(/\s+/)[0] } : {};
}
