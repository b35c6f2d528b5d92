import { withoutZeros } from '#domain/student-id/id-number-finder.ts';
import { changeablePerson, mayChangeAccount } from '../people/change-people.ts';
import { directoryOf } from '../people/directory-of.ts';
import { storePerson } from '../people/people-events.ts';
import type { School, Person } from '../school.ts';
import { accounts } from '../session/accounts.ts';
import type { Identity } from './who-is-this-row.ts';

/**
 * Gives people their new address and ID number before anything else if another row needs the old one.
 * They change together: if two people exchange their addresses, neither of them could go first.
 */
export function moveHolders(
  school: School,
  caller: Person,
  rows: readonly Identity[],
  clearRows: ReadonlyMap<string, Identity>,
): void {
  const { findByEmail, findById } = directoryOf(school);

  /** Returns the new values by the person's hash, without those that somebody else keeps. */
  function findMoves(
    field: 'email' | 'studentId',
    findHolder: (value: string) => Person | undefined,
  ): Map<string, string> {
    const listed = new Set(rows.map(row => row[field]));
    const moves = new Map<string, string>();
    const taken = new Set<string>();
    for (const [hash, { [field]: value }] of clearRows) {
      const person = school.people.get(hash)!;
      const isNew = value && withoutZeros(value) !== withoutZeros(person[field]);
      if (!isNew || !person[field] || !listed.has(person[field]) || taken.has(value)) continue;
      if (!changeablePerson(school, caller, hash)) continue;
      if (field === 'email' && !mayChangeAccount(school, caller, person)) continue;
      moves.set(hash, value);
      taken.add(value);
    }
    for (let size = Infinity; moves.size < size;) {
      size = moves.size;
      for (const [hash, value] of moves) {
        const holder = findHolder(value);
        if (holder && !moves.has(holder.hash)) moves.delete(hash);
      }
    }
    return moves;
  }

  for (const [hash, studentId] of findMoves('studentId', findById))
    storePerson(school, { ...school.people.get(hash)!, studentId });

  const { changeEmail } = accounts(school.region);
  const emails = findMoves('email', findByEmail);
  // Lists of recipients follow each address, so no two people may have the same one in between.
  for (const hash of emails.keys()) changeEmail(hash, hash);
  for (const [hash, email] of emails) changeEmail(hash, email);
}
