import { endOfDay } from 'date-fns/endOfDay';
import { fromDate } from '#domain/date/proto-date-converters.ts';
import type { DateTime } from '#generated/common';
import { visiblePeople } from '../people/visible-people.ts';
import { userLists } from '../user-lists/user-lists.ts';
import type { ReportContext } from './define-report.ts';

/** The filter fields that the report families share. An empty list doesn't filter. */
interface SharedFilters {
  readonly startDate?: DateTime | undefined;
  readonly endDate?: DateTime | undefined;
  readonly issuedTo?: readonly string[];
  readonly issuedBy?: readonly string[];
  readonly grade?: readonly string[];
  readonly roles?: readonly string[];
  /** User list IDs. */
  readonly user?: readonly number[];
}

/** True when nothing is selected, or the value is among what is. */
export const isSelected = <T>(selected: readonly T[] | undefined, value: T): boolean =>
  !selected?.length || selected.includes(value);

/** Applies the shared filters, and hides the people whom the caller may not see. */
export function reportFilter({ school, caller, filters, window }: ReportContext<SharedFilters>) {
  const { startDate, endDate, issuedTo, issuedBy, grade, roles, user = [] } = filters;
  // Reports cover whole days. A stored filter carries no time of day.
  const start = window?.start ?? (startDate && fromDate(startDate));
  const end = window?.end ?? (endDate && endOfDay(fromDate(endDate)));
  const [from, until] = [start?.getTime() ?? -Infinity, end?.getTime() ?? Infinity];

  const lists = userLists(school).filter(({ id }) => user.includes(id));
  const listed = new Set(lists.flatMap(({ memberHashes }) => memberHashes));
  const people = new Map(
    visiblePeople(school, caller)
      .filter(({ hash }) => isSelected(issuedTo, hash) && (!user.length || listed.has(hash)))
      .filter(person => isSelected(grade, person.grade) && isSelected(roles, person.role))
      .map(person => [person.hash, person]),
  );

  const isInRange = (time: Date) => time.getTime() >= from && time.getTime() <= until;

  return {
    /** For records that are about no person. */
    isInRange,
    /** The people whom the report may be about, by their hash. Archived people are included. */
    people,
    /** Whether a record of that time, about one person and issued by another, belongs in the report. */
    matches: (time: Date, toHash: string, byHash = ''): boolean =>
      people.has(toHash) && isSelected(issuedBy, byHash) && isInRange(time),
  };
}
