import { setImmediate } from 'node:timers/promises';
import { create } from '@bufbuild/protobuf';
import { isStaffRole } from '#domain/role/staff-roles.ts';
import {
  type BulkPersonFields,
  PersonUpdateSchema,
  type SyncPeopleBulkRequest,
} from '#generated/people';
import { isStudent } from '../checkin/checkins.ts';
import type { Person, School } from '../school.ts';
import { addPerson, changeablePerson, updatePerson } from '../people/change-people.ts';
import { directoryOf } from '../people/directory-of.ts';
import { findNamedGroups, joinGroups } from '../groups/named-groups.ts';
import { isWithinOwnSchools, visiblePerson } from '../people/visible-people.ts';
import { moveHolders } from './move-holders.ts';
import { rowCandidates } from './row-candidates.ts';
import { identityOf, toNewPerson, toUpdate } from './row-fields.ts';
import {
  type Identity,
  OTHER_ROLE_REFUSAL,
  findClearRows,
  hasName,
  whoIsThisRow,
} from './who-is-this-row.ts';

const ROWS_PER_MESSAGE = 100;

/** Teachers may be on a list of parents, but they must not lose their role. */
const isParentOnStaff = (role: string | undefined, person: Person): boolean =>
  role === 'PARENT' && isStaffRole(person.role);

/** Adds and updates the people on a list, and reports the progress. It archives nobody. */
export async function* syncPeople(
  school: School,
  caller: Person,
  request: SyncPeopleBulkRequest,
  { signal, onCreated }: { signal: AbortSignal; onCreated: (person: Person) => unknown },
) {
  const { personFields, syncRoster, useRole } = request;
  // Lists of parents often contain the ID numbers of their children.
  const rows = personFields.map(row =>
    identityOf(row, useRole).role === 'PARENT' ? { ...row, studentId: undefined } : row,
  );
  const candidates = rowCandidates(school, caller);
  candidates.noteChanges();
  const totals = { totalCreated: 0, totalUpdated: 0, totalIgnored: 0, totalWithoutEmail: 0 };

  const identities = rows.map(row => identityOf(row, useRole));
  // The row of a teacher as a parent is refused, so it must not count as the teacher's own row.
  const clearRows = findClearRows(identities, row =>
    candidates.findById(row).filter(person => !isParentOnStaff(row.role, person)),
  );
  if (syncRoster) moveHolders(school, caller, identities, clearRows);
  candidates.noteChanges();
  let directory = directoryOf(school);
  /** People whom a row may mean must not be archived, even if the row is refused. */
  const keep = new Set([caller.hash]);

  /**
   * Whether the address of a student's row belongs to somebody else, such as a parent or a sister, here
   * or in another Sorla. Without a name, the number and the address would stand for two people.
   */
  function isOfOther(identity: Identity, known: Person | undefined): boolean {
    const holder = directory.findByEmail(identity.email);
    if (!holder || !(isStudent(known ?? identity) || known?.role === 'READ_ONLY')) return false;
    const isOther = known
      ? known.hash !== holder.hash
      : whoIsThisRow(identity, [holder], clearRows).is === 'new';
    return isOther && hasName(identity);
  }

  /** Returns the reason for refusing the row, if there is one. */
  function sync(row: BulkPersonFields, identity: Identity): string | undefined {
    const people = candidates.find(identity);
    for (const { hash } of people) keep.add(hash);
    const owner = whoIsThisRow(identity, people, clearRows);
    if (owner.is === 'refused') return owner.reason;
    const known = owner.is === 'known' ? owner.person : undefined;

    if (known && !visiblePerson(school, caller, known.hash))
      return 'You may not change this person';
    if (known && !syncRoster) {
      totals.totalIgnored++;
      return undefined;
    }
    if (known && isParentOnStaff(row.roleType?.newString, known)) return OTHER_ROLE_REFUSAL;

    const groups = findNamedGroups(school, caller, row.group);
    if (typeof groups === 'string') return groups;
    const schools = groups.filter(({ isParent }) => isParent).map(({ hash }) => hash);
    const isWithoutEmail = isOfOther(identity, known);
    const email = isWithoutEmail ? '' : identity.email;

    const person =
      known ?? addPerson(school, caller, toNewPerson({ ...identity, email }, schools), directory);
    if (typeof person === 'string') return person;
    const update = toUpdate(row, email, schools, person);
    const changed = update
      ? updatePerson(school, caller, create(PersonUpdateSchema, update), directory)
      : person;
    if (typeof changed === 'string') return changed;

    directory.note(changed);
    candidates.note(changed);
    if (!clearRows.has(changed.hash)) clearRows.set(changed.hash, identity);
    keep.add(changed.hash);
    totals[known ? 'totalUpdated' : 'totalCreated']++;
    if (isWithoutEmail) totals.totalWithoutEmail++;
    if (!known) onCreated(changed);
    joinGroups(school, changed, groups);
    return undefined;
  }

  const progressAt = (index: number) => {
    const progress = (index + 1) / rows.length;
    return { currentOperation: 'Syncing', index, progress, totalProgress: progress, ...totals };
  };

  const refusals: object[] = [];
  for (const [index, row] of rows.entries()) {
    const message = sync(row, identities[index]!);
    if (message) refusals.push({ ...progressAt(index), error: { index, message } });
    if (index % ROWS_PER_MESSAGE) continue;
    yield* refusals.splice(0);
    yield progressAt(index);
    await setImmediate();
    if (signal.aborted) return;
    // Another import may have added the same people meanwhile.
    directory = directoryOf(school);
    candidates.noteChanges();
  }
  yield* refusals;

  const missing = (request.archivePeople ? [...school.people.values()] : []).filter(
    one =>
      one.role === useRole &&
      !one.isArchived &&
      !keep.has(one.hash) &&
      changeablePerson(school, caller, one.hash) &&
      isWithinOwnSchools(school, caller, one),
  );
  yield {
    ...progressAt(rows.length - 1),
    archiveEmails: missing.flatMap(({ email }) => email || []),
    archivePeople: missing.map(({ hash, firstName, lastName, email, grade, studentId }) => ({
      email,
      grade,
      studentId,
      personHash: hash,
      name: `${firstName} ${lastName}`,
    })),
  };
}
