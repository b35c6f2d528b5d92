import { ownSchools } from '../people/visible-people.ts';
import type { Person, School } from '../school.ts';

/** Whose people a report contains. It stays the same when its owner moves to another school. */
export interface ReportScope {
  /** The person who created the schedule or requested a long export. */
  readonly ownerHash: string;
  /** The schools of a district that the owner had then. Undefined for the whole Sorla. */
  readonly schools: readonly string[] | undefined;
}

export const scopeOf = (school: School, owner: Person): ReportScope => ({
  ownerHash: owner.hash,
  schools: ownSchools(school, owner),
});

/** Whether the report covers only schools that are among the person's own. */
export function isInScope(school: School, person: Person, { ownerHash, schools }: ReportScope) {
  const own = ownSchools(school, person);
  if (!own) return true;
  // An owner without a school had nobody else in the report.
  if (!schools?.length) return !!schools && ownerHash === person.hash;
  return schools.every(one => own.includes(one));
}
