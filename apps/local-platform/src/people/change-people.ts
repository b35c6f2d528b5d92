import { randomUUID } from 'node:crypto';
import { Permission } from '#domain/role/permission.ts';
import type { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import {
  LAST_OWNER_REFUSAL,
  LAST_SUPERADMIN_REFUSAL,
  getAssignableRoles,
} from '#domain/role-policy/role-policy.ts';
import { fromDate } from '#domain/date/proto-date-converters.ts';
import type { ManagedPerson } from '#generated/person_account';
import type { PersonUpdate } from '#generated/people';
import { clock } from '../clock.ts';
import { accounts } from '../session/accounts.ts';
import { readDeltas } from '../read-deltas.ts';
import { isMember } from '../region.ts';
import { hasPermission } from '../roles/permissions-of.ts';
import type { Person, School } from '../school.ts';
import { type Directory, directoryOf } from './directory-of.ts';
import { personFiles } from './person-files.ts';
import { takesLastOwner, takesLastSuperAdmin } from './last-owner.ts';
import { storePerson } from './people-events.ts';
import { personFields } from './person-view.ts';
import { sorlaSettings } from '../sorla/sorla-settings.ts';
import { isWithinOwnSchools, ownSchools, visiblePerson } from './visible-people.ts';

/**
 * Returns a person whom the caller may change: they can see them, and the person's role isn't above
 * their own. Visitors can be changed only in their own school.
 */
export function changeablePerson(school: School, caller: Person, hash: string): Person | undefined {
  const person = visiblePerson(school, caller, hash);
  return person && !person.visitorFrom && mayGive(school, caller, person.role) ? person : undefined;
}

const mayGive = (school: School, caller: Person, role: string): boolean =>
  getAssignableRoles(sorlaSettings(school).sorlaType, caller.role).some(one => one === role);

const SHARED_ACCOUNT_REFUSAL =
  'This person also belongs to another school, so only they can change their password, and only a super administrator their email address';
/** The number of people whom a refusal names. */
const MOST_NAMES = 10;

export const DISTRICT_REFUSAL =
  'This person also belongs to another school, so only the district can change this';
/** The same reason for a selection of which only these people also belong to another school. */
export function districtRefusal(names: readonly string[]): string {
  const more = names.length - MOST_NAMES;
  const shown = [...names.slice(0, MOST_NAMES), ...(more > 0 ? [`${more} more`] : [])];
  const who = new Intl.ListFormat('en').format(shown);
  const verb = names.length > 1 ? 'belong' : 'belongs';
  return DISTRICT_REFUSAL.replace('This person also belongs', `${who} also ${verb}`);
}

export const CHANGE_REFUSAL = 'You may not change this person';
export const ARCHIVED_REFUSAL = 'This person is archived';

/** All Sorlas of a person share one account. */
const belongsToOtherSorla = (school: School, { hash }: Person): boolean =>
  school.region.schools.some(one => one !== school && isMember(one, hash));

/**
 * Whether the caller may change a person's address or password. The office of one school could
 * otherwise sign in to another.
 */
export const mayChangeAccount = (school: School, caller: Person, person: Person): boolean =>
  caller.hash === person.hash ||
  hasPermission(school, caller, Permission.SUPERADMIN) ||
  (!belongsToOtherSorla(school, person) && isWithinOwnSchools(school, caller, person));

/** Returns the reason to show when `mayChangeAccount` is false. */
export const accountRefusal = (school: School, person: Person): string =>
  belongsToOtherSorla(school, person) ? SHARED_ACCOUNT_REFUSAL : DISTRICT_REFUSAL;

/**
 * People who administer only some schools can move others only between these schools, and not out
 * of them.
 */
function mayPlace(
  school: School,
  caller: Person,
  person: Person,
  before: Person | undefined,
): boolean {
  const own = ownSchools(school, caller);
  if (!own) return true;
  const [now, earlier] = [person.parentGroup ?? [], before?.parentGroup ?? []];
  const moves = [...now, ...earlier].filter(one => now.includes(one) !== earlier.includes(one));
  if (before && !moves.length) return true;
  return now.some(one => own.includes(one)) && moves.every(one => own.includes(one));
}

/** Returns the reason why the record would not be valid, or undefined. */
function findFault(
  school: School,
  caller: Person,
  person: Person,
  directory: Directory,
): string | undefined {
  const { firstName, lastName, email, studentId, role, hash } = person;
  const isOther = (holder: Person | undefined) =>
    holder && holder.hash !== hash && !person.isArchived;
  if (!mayGive(school, caller, role)) return 'You may not give this role';
  if (!mayPlace(school, caller, person, school.people.get(hash)))
    return 'This is not one of your schools';
  const roleBefore = school.people.get(hash)?.role;
  if (role !== roleBefore) {
    if (roleBefore === 'OWNER' && takesLastOwner(school, [hash])) return LAST_OWNER_REFUSAL;
    if (roleBefore === 'SUPERADMIN' && takesLastSuperAdmin(school, [hash]))
      return LAST_SUPERADMIN_REFUSAL;
  }
  if (isOther(directory.findByEmail(email))) return 'This email address belongs to another person';
  if (isOther(directory.findById(studentId))) return 'This ID number belongs to another person';
  if (!firstName.trim() || !lastName.trim()) return 'A person needs a first and a last name';
  return undefined;
}

/** Adds a person and returns them, or returns the reason why that isn't possible. */
export function addPerson(
  school: School,
  caller: Person,
  wanted: ManagedPerson,
  directory = directoryOf(school),
): Person | string {
  const { identity, account, accountRoleType, birthdate, parentGroup } = wanted;
  const person: Person = {
    hash: randomUUID(),
    firstName: identity?.firstName ?? '',
    lastName: identity?.lastName ?? '',
    role: accountRoleType as SorlaRoleType,
    email: (identity?.emailAddress ?? '').trim().toLowerCase(),
    studentId: identity?.studentId ?? '',
    grade: account?.grade ?? '',
    birthdate: birthdate && fromDate(birthdate),
    parentHashes: [],
    isRegistered: false,
    isArchived: false,
    isInactive: !!account && !wanted.active,
    joined: clock.now(),
    ...(account?.displayName && { displayName: account.displayName }),
    parentGroup: parentGroup.length ? parentGroup : (ownSchools(school, caller) ?? []),
  };
  const fault = findFault(school, caller, person, directory);
  if (fault) return fault;
  storePerson(school, person);
  if (account) {
    const { idField1, idField2, parentEmail, parentPhone, sisInclude } = account;
    personFiles(school).change(person, {
      phoneNumber: identity?.phoneNumber ?? '',
      disableParentNotification: account.disableParentNotification,
      idField1,
      idField2,
      parentEmail,
      parentPhone,
      sisInclude,
    });
  }
  return withPassword(school, person, identity?.password);
}

/** Changes a person and returns them, or returns the reason why that isn't possible. */
export function updatePerson(
  school: School,
  caller: Person,
  update: PersonUpdate,
  directory = directoryOf(school),
): Person | string {
  const person = changeablePerson(school, caller, update.personHash?.value ?? '');
  if (!person) return CHANGE_REFUSAL;
  // The caller may have opened the record before a colleague archived it.
  if (person.isArchived) return ARCHIVED_REFUSAL;
  const { accountRoleType, birthdate, password } = update;
  const groups = (person.parentGroup ?? []).filter(one => !update.removeParentGroups.includes(one));
  const isNameChosen = update.customDisplayName?.newBool ?? !!person.displayName;
  const displayName = update.displayName?.newString ?? personFields(person).displayName;
  const { displayName: _, ...before } = person;
  const changed: Person = {
    ...before,
    firstName: update.firstName?.newString ?? person.firstName,
    lastName: update.lastName?.newString ?? person.lastName,
    email: (update.email?.newString ?? person.email).trim().toLowerCase(),
    studentId: update.studentId?.newString ?? person.studentId,
    grade: update.grade?.newString ?? person.grade,
    role: accountRoleType ? (accountRoleType.newString as SorlaRoleType) : person.role,
    birthdate: birthdate ? birthdate.newDate && fromDate(birthdate.newDate) : person.birthdate,
    isInactive: update.active ? !update.active.newBool : person.isInactive,
    parentGroup: [...groups, ...update.newParentGroups],
    ...(isNameChosen && displayName && { displayName }),
  };
  // An import sends the address with every row.
  const changesAccount = !!password?.newString || changed.email !== person.email;
  if (changesAccount && !mayChangeAccount(school, caller, person)) {
    return accountRefusal(school, person);
  }
  // Both apply in all of a person's schools.
  const changesAll = changed.role !== person.role || changed.isInactive !== person.isInactive;
  if (changesAll && !isWithinOwnSchools(school, caller, person)) return DISTRICT_REFUSAL;
  const fault = findFault(school, caller, changed, directory);
  if (fault) return fault;
  if (changed.isInactive && !person.isInactive) {
    if (person.hash === caller.hash) return 'You cannot make your own account inactive';
    if (takesLastOwner(school, [person.hash])) return LAST_OWNER_REFUSAL;
  }

  const { phoneNumber, idField1, idField2, parentEmail, parentPhone } = update;
  const { disableParentNotification, sisInclude, disabledDm, asb } = update;
  const switches = { disableParentNotification, sisInclude, disabledDm, asb };
  personFiles(school).change(person, {
    ...readDeltas({ ...switches, phoneNumber, idField1, idField2 }),
    ...(parentEmail && { parentEmail: parentEmail.value }),
    ...(parentPhone && { parentPhone: parentPhone.value }),
  });
  storePerson(school, changed);
  accounts(school.region).changeEmail(person.hash, changed.email);
  return withPassword(school, changed, password?.newString);
}

/** Somebody who gets a password doesn't need an invitation any more. */
function withPassword(school: School, person: Person, password: string | undefined): Person {
  if (password) accounts(school.region).register(person.hash, password);
  return school.people.get(person.hash)!;
}
