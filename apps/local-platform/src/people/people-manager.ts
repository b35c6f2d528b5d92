/*
 * Serves the calls that read, add, change, archive and delete people, and the one that switches
 * the caller's open school. A handler first finds the school of each person, since one request can
 * span several schools of a region, and then works on that school's records. Adding and updating
 * answer person by person, so some can succeed while others are refused. Archiving and deleting go
 * through removable, which accepts or refuses the whole list before anything changes.
 */
import { Code, ConnectError } from '@connectrpc/connect';
import { Permission } from '#domain/role/permission.ts';
import { LAST_SUPERADMIN_REFUSAL, mayDeleteOwnAccount } from '#domain/role-policy/role-policy.ts';
import { StatusCode } from '#generated/common';
import { PeopleManager } from '#generated/services/people_manager';
import { hasPermission } from '../roles/permissions-of.ts';
import { callerOf } from '../caller.ts';
import { platformService } from '../platform-service.ts';
import { activeTeams } from '../points/teams.ts';
import { mayWorkIn } from '../region.ts';
import type { Person, School } from '../school.ts';
import { archivePerson } from './archive-person.ts';
import {
  CHANGE_REFUSAL,
  addPerson,
  changeablePerson,
  districtRefusal,
  updatePerson,
} from './change-people.ts';
import { type Directory, directoryOf } from './directory-of.ts';
import { invite } from './invitations.ts';
import { requireRemainingOwner, takesLastSuperAdmin } from './last-owner.ts';
import { managedPerson } from './managed-person.ts';
import { displayNameOf } from './person-view.ts';
import { roles } from '../roles/roles.ts';
import { addressReleased, personDeleted } from './people-events.ts';
import { schoolOfPerson } from './school-of-person.ts';
import { isWithinOwnSchools, visiblePerson } from './visible-people.ts';
import { admitVisitor } from './visitors.ts';

const managers = [Permission.SORLA_PEOPLE_MANAGE] as const;
/**
 * Being signed in is only the first condition for some of these: openSorla, selfArchivePerson and
 * getTeams make further checks themselves.
 */
const access = {
  getRoles: 'signed in',
  openSorla: 'signed in',
  selfArchivePerson: 'signed in',
  getTeams: 'signed in',
  readPeople: [Permission.VIEW_PROFILE, ...managers],
  createPeople: managers,
  updatePeople: managers,
  archivePeople: managers,
  deletePeople: [Permission.PEOPLE_DELETE],
} as const;

export const peopleManager = platformService(PeopleManager, access, school => ({
  getRoles: () => ({ role: roles(school) }),

  openSorla({ sorlaHash }, context) {
    const { schools, openSchools } = school.region;
    const { hash } = callerOf(context);
    const wanted = schools.find(one => one.hash === sorlaHash);
    if (wanted) admitVisitor(wanted, hash);
    // An unknown school and one in which the caller may not work get the same answer, and the open
    // school stays as it was.
    if (!wanted || !mayWorkIn(wanted, hash)) return { status: StatusCode.INSUFFICIENT_PERMISSIONS };
    openSchools.set(hash, wanted);
    return {};
  },

  readPeople({ hash }, context) {
    const caller = callerOf(context);
    // People who aren't found or aren't visible are left out without an error, so the answer can
    // be shorter than the request.
    const people = hash.flatMap(one => {
      const home = schoolOfPerson(school, caller, one);
      const person = visiblePerson(home, caller, one);
      return person ? [managedPerson(home, caller, person)] : [];
    });
    return { people };
  },

  createPeople({ people, sendPinEmails }, context) {
    const caller = callerOf(context);
    const homes = people.map(({ account }) =>
      namedSorla(school, caller, account?.sorlaHash?.value),
    );
    // One school that can't be used refuses the whole request before anybody is added. Refusals by
    // addPerson come later and concern only their own entry.
    if (homes.includes(undefined)) return { status: StatusCode.INSUFFICIENT_PERMISSIONS };
    const directory = commonDirectory(homes);
    return joinAnswers(
      people.map((wanted, index) => {
        const home = homes[index]!;
        const added = addPerson(home, caller, wanted, directory);
        // The directory is made once, before the first person is added, so new people are noted in
        // it for the entries that follow.
        if (isPerson(added)) directory?.note(added);
        if (sendPinEmails && isPerson(added)) invite(home, [added]);
        return answer(home, caller, [added]);
      }),
    );
  },

  updatePeople({ people }, context) {
    const caller = callerOf(context);
    // An entry that names no school is looked up by its person. Unlike in createPeople, an entry
    // without a usable school is refused alone, and the others go on.
    const homes = people.map(({ personHash, sorlaHash }) =>
      sorlaHash
        ? namedSorla(school, caller, sorlaHash.value)
        : schoolOfPerson(school, caller, personHash?.value ?? ''),
    );
    const directory = commonDirectory(homes);
    const updated = people.map((update, index) => {
      const home = homes[index];
      const result = home ? updatePerson(home, caller, update, directory) : CHANGE_REFUSAL;
      if (isPerson(result)) directory?.note(result);
      // Without a home the result is a refusal text, for which answer never uses the school, so
      // the open one merely fills the place.
      return answer(home ?? school, caller, [result]);
    });
    return joinAnswers(updated);
  },

  archivePeople({ hash }, context) {
    const people = removable(school, callerOf(context), hash);
    if (!people) return { status: StatusCode.INSUFFICIENT_PERMISSIONS };
    for (const { home, person } of people) archivePerson(home, person);
    return {};
  },

  selfArchivePerson(_, context) {
    const caller = callerOf(context);
    if (!mayDeleteOwnAccount(caller.role)) return { status: StatusCode.INSUFFICIENT_PERMISSIONS };
    // The role may allow closing one's own account in general, but the last super administrator
    // still has to stay.
    if (takesLastSuperAdmin(school, [caller.hash]))
      throw new ConnectError(LAST_SUPERADMIN_REFUSAL, Code.FailedPrecondition);
    const home = schoolOfPerson(school, caller, caller.hash);
    archivePerson(home, home.people.get(caller.hash)!);
    return {};
  },

  deletePeople({ hash }, context) {
    const people = removable(school, callerOf(context), hash);
    if (!people) return { status: StatusCode.INSUFFICIENT_PERMISSIONS };
    for (const { home, person } of people) {
      // Archiving comes first because it needs the record and tells its own listeners. When
      // personDeleted is emitted, the record is already gone from the school.
      archivePerson(home, person);
      home.people.delete(person.hash);
      personDeleted.emit(home, person);
      const isReused = [...home.people.values()].some(
        one => one.email === person.email && !one.isArchived,
      );
      // The address is released only if no remaining active person has it. Another archived record
      // with the same address doesn't hold it back, and an empty address has nothing to release.
      if (person.email && !isReused) addressReleased.emit(home, { before: person });
    }
    return {};
  },

  getTeams({ personHash }, context) {
    const caller = callerOf(context);
    const seesProfile =
      hasPermission(school, caller, Permission.VIEW_PROFILE) &&
      visiblePerson(school, caller, personHash);
    // Callers can always ask for their own teams. For anybody else they need both the permission
    // and sight of that person.
    if (personHash !== caller.hash && !seesProfile) {
      throw new ConnectError('You may not see this person', Code.PermissionDenied);
    }
    const teams = activeTeams(school).filter(({ members }) => members.includes(personHash));
    return { teams: teams.map(({ name }) => name) };
  },
}));

/**
 * Returns these people with their schools, or undefined if the caller may not change all of them.
 * Throws if a school would have no owner left, or if one school of a district would close the account
 * of somebody who also works in another.
 */
function removable(school: School, caller: Person, hashes: readonly string[]) {
  const people = hashes.flatMap(hash => {
    const home = schoolOfPerson(school, caller, hash);
    const person = changeablePerson(home, caller, hash);
    return person ? [{ home, person }] : [];
  });
  // Anybody the caller may not change was dropped above, so a shorter list means a refusal for
  // all: with three hashes and one dropped, 2 < 3 returns undefined.
  if (people.length < hashes.length || takesLastSuperAdmin(school, hashes)) return undefined;
  const shared = people.filter(({ home, person }) => !isWithinOwnSchools(home, caller, person));
  // Collects everybody concerned, so that one message names them all instead of only the first.
  if (shared.length) {
    const refusal = districtRefusal(shared.map(({ person }) => displayNameOf(person)));
    throw new ConnectError(refusal, Code.FailedPrecondition);
  }
  // Each school is checked once, against the full list, so that owners who would leave together
  // are judged together.
  for (const home of new Set(people.map(one => one.home))) requireRemainingOwner(home, hashes);
  return people;
}

/**
 * Returns the directory of the school to which all people belong, if it is one. Looking up everybody's
 * address again for each of 1,000 people would take seconds.
 */
function commonDirectory(homes: readonly (School | undefined)[]): Directory | undefined {
  const [first] = homes;
  // An empty list, a missing school or a mix of schools gives undefined, and the callers then pass
  // no directory on.
  return first && homes.every(one => one === first) ? directoryOf(first) : undefined;
}

const isPerson = (result: Person | string): result is Person => typeof result !== 'string';

/** The Sorla that a call names. Only super administrators may name another than the open one. */
function namedSorla(school: School, caller: Person, hash = school.hash): School | undefined {
  // A call that names no school gets the open one through the default, without needing the
  // permission. An unknown hash later gives undefined, just like a missing permission.
  if (hash === school.hash) return school;
  return hasPermission(school, caller, Permission.SUPERADMIN)
    ? school.region.schools.find(one => one.hash === hash)
    : undefined;
}

function joinAnswers(answers: readonly ReturnType<typeof answer>[]) {
  // One refusal makes the whole status an error, but the people who succeeded are still returned:
  // of three with one refused, the answer has one reason and two people.
  const reason = answers.flatMap(one => one.reason);
  return {
    status: reason.length ? StatusCode.ERROR : StatusCode.OK,
    reason,
    people: answers.flatMap(one => one.people),
  };
}

/** Returns the people who were added or changed, and the reasons for refusing others. */
function answer(school: School, caller: Person, results: readonly (Person | string)[]) {
  const people = results.filter(isPerson);
  const reason = results.flatMap(one => (isPerson(one) ? [] : { message: one }));
  return {
    status: reason.length ? StatusCode.ERROR : StatusCode.OK,
    reason,
    people: people.map(person => managedPerson(school, caller, person)),
  };
}
