import { FlexCheckinStatus } from '#domain/report/report-filters.ts';
import type { FlexTimeActivityInstance } from '#generated/flex_time';
import { compareTexts } from '#ui/sort/compare-texts.ts';
import type { MyClassSortColumn, MyClassStudent, StudentHistory } from './my-class-types.ts';
import { behaviorCount } from './student-history.ts';

interface Facts {
  readonly column: MyClassSortColumn;
  /** Null means ascending. */
  readonly direction: 'asc' | 'desc' | null;
  readonly histories: ReadonlyMap<string, StudentHistory>;
  /** The students' activities in the next flex period. */
  readonly flexActivities: ReadonlyMap<string, FlexTimeActivityInstance>;
}

type Comparer = (a: MyClassStudent, b: MyClassStudent) => number;

const ATTENDED: readonly unknown[] = [FlexCheckinStatus.IN, FlexCheckinStatus.TARDY];
const byFirstName: Comparer = (a, b) => compareTexts(a.firstName, b.firstName);

/** Whether the student has checked in to the chosen activity. */
export const hasAttended = ({ flexTimeActivity }: MyClassStudent): boolean =>
  ATTENDED.includes(flexTimeActivity?.status);

/** Descending order reverses the whole list, including students that are equal. */
export function studentSort(students: readonly MyClassStudent[], facts: Facts): MyClassStudent[] {
  const { column, direction, histories, flexActivities } = facts;
  const most =
    (count: (student: MyClassStudent) => number): Comparer =>
    (a, b) =>
      count(b) - count(a);
  const nameOf = ({ personHash }: MyClassStudent) =>
    flexActivities.get(personHash)?.activity?.name ?? '';

  const comparers: Record<MyClassSortColumn, Comparer> = {
    firstName: byFirstName,
    lastName: (a, b) => compareTexts(a.lastName, b.lastName),
    checkinPill: most(student =>
      Number(hasAttended(student) || !!histories.get(student.personHash)?.checkIns.length),
    ),
    flextimePill: most(({ personHash }) => Number(flexActivities.has(personHash))),
    // From Z to A, so that students without an activity come last.
    flextimeName: (a, b) => compareTexts(nameOf(b), nameOf(a)),
    praisePill: most(({ personHash }) => behaviorCount(histories.get(personHash)?.praises)),
    guidancePill: most(({ personHash }) => behaviorCount(histories.get(personHash)?.guidances)),
  };
  const sorted = [...students].sort((a, b) => comparers[column](a, b) || byFirstName(a, b));
  return direction === 'desc' ? sorted.reverse() : sorted;
}
