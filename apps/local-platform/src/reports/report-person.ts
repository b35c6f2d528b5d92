import { personFields } from '../people/person-view.ts';
import { type Person, type School, schoolData } from '../school.ts';

/** Report rows contain numeric IDs. A person gets one when they first appear in a report. */
const numericIds = schoolData(() => new Map<string, number>());

/**
 * Returns the fields of `HpsPersonInfo`, `PbisPersonInfo` and `ReportPerson`. Each message uses
 * those that it has.
 */
export function reportPerson(school: School, person: Person) {
  const ids = numericIds(school);
  const id = ids.get(person.hash) ?? ids.size + 1;
  ids.set(person.hash, id);
  const { displayName, badgeRoleName, badgeIconUrl } = personFields(person);
  const { hash, firstName, lastName, studentId, grade, email } = person;
  return {
    id,
    personHash: hash,
    name: displayName,
    firstName,
    lastName,
    studentId,
    grade,
    email,
    role: badgeRoleName,
    roleType: person.role,
    badgeIconUrl,
  };
}
