import { toDateUtc } from '#domain/date/proto-date-converters.ts';
import { roleFromType } from '#domain/role-catalogue/role-from-type.ts';
import type { Person, School } from '../school.ts';
import { lastLogin } from '../session/last-login.ts';
import { personFields } from './person-view.ts';

/** Returns a person in the form that the staff's lists contain. */
export function searchItem(school: School, person: Person) {
  const signedInAt = lastLogin(school, person);
  return {
    ...personFields(person),
    email: person.email,
    roleType: person.role,
    roleInitial: roleFromType(person.role).name[0]!,
    sorlaHash: school.hash,
    ...(signedInAt && { lastLogin: toDateUtc(signedInAt) }),
  };
}
