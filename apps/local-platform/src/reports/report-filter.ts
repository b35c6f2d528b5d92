import { endOfDay } from 'date-fns/endOfDay';
import { subMilliseconds } from 'date-fns/subMilliseconds';
import { fromDate } from '#domain/date/proto-date-converters.ts';
import type { DateTime } from '#generated/common';
import { peopleOfSchools, visiblePeople } from '../people/visible-people.ts';
import { membersOfLists } from '../user-lists/members-of-lists.ts';
import type { ReportContext } from './define-report.ts';

/** The filter fields that all report families share. An empty list has no effect. */
interface SharedFilters {
  readonly startDate?: DateTime | undefined;
  readonly endDate?: DateTime | undefined;
  readonly issuedTo?: readonly string[];
  readonly issuedBy?: readonly string[];
  readonly grade?: readonly string[];
  readonly roles?: readonly string[];
  /** The IDs of user lists. */
  readonly user?: readonly number[];
}

/** True if nothing is selected or the value is among the selected ones. */
export const isSelected = <T>(selected: readonly T[] | undefined, value: T): boolean =>
  !selected?.length || selected.includes(value);

/** Applies the shared filters, and leaves out people whom the caller may not see. */
export function reportFilter({ school, caller, filters, run }: ReportContext<SharedFilters>) {
  const { startDate, endDate, issuedTo, issuedBy, grade, roles, user = [] } = filters;
  // Reports cover whole days, because a stored filter contains no time.
  const start = run?.start ?? (startDate && fromDate(startDate));
  const end = run ? subMilliseconds(run.end, 1) : endDate && endOfDay(fromDate(endDate));
  const [from, until] = [start?.getTime() ?? -Infinity, end?.getTime() ?? Infinity];

  const listed = user.length ? membersOfLists(school, run ? undefined : caller, user) : undefined;
  const people = new Map(
    (run ? peopleOfSchools(school, run.schools) : visiblePeople(school, caller))
      .filter(({ hash }) => isSelected(issuedTo, hash) && (!listed || listed.has(hash)))
      .filter(person => isSelected(grade, person.grade) && isSelected(roles, person.role))
      .map(person => [person.hash, person]),
  );

  const isInRange = (time: Date) =>
    time.getTime() >= from && time.getTime() <= until && (run?.includesDay?.(time) ?? true);

  return {
    /** For records that don't belong to a person. */
    isInRange,
    /** The people who may appear in the report, by hash. It includes archived people. */
    people,
    /** Whether a record with this time, recipient and issuer belongs in the report. */
    matches: (time: Date, toHash: string, byHash = ''): boolean =>
      people.has(toHash) && isSelected(issuedBy, byHash) && isInRange(time),
  };
}
