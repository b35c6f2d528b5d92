/*
 * Builds a fixed set of consequences for the demo student. All dates are relative to the time at
 * which the school was seeded, so the statuses come out the same whenever that is. The ids run on
 * from the one the caller passes in.
 */
import { subDays } from 'date-fns/subDays';
import { OverdueActionType } from '#domain/behavior/consequence-rules.ts';
import type { School } from '../school.ts';
import { DEMO_STUDENT } from '../seed/demo-student.ts';
import { SeededType } from './behavior-types.ts';
import { type StoredConsequence, dueDateIn } from './stored-records.ts';

const { AFTER_SCHOOL, LUNCH } = SeededType;

/**
 * Returns four consequences: an open, an overdue and a completed one, and one that has escalated to
 * another.
 */
export function consequencesOfDemoStudent(
  { people, seededAt: now }: School,
  firstId: number,
): StoredConsequence[] {
  // A school without the demo student gets none of these records.
  if (!people.has(DEMO_STUDENT)) return [];
  // The fields in rest come last and override the defaults, even with undefined, as for the issuer
  // of the last consequence.
  const given = (
    index: number,
    typeId: number,
    daysAgo: number,
    rest: Partial<StoredConsequence>,
  ): StoredConsequence => {
    const issuedAt = subDays(now, daysAgo);
    return {
      id: firstId + index,
      typeId,
      issuedAt,
      studentHash: DEMO_STUDENT,
      imported: false,
      issuedBy: 'clara-whitlock',
      note: '',
      completeBy: dueDateIn(2, issuedAt),
      ...rest,
    };
  };
  // Created ahead of the list because the list contains it and the last consequence refers to the
  // same object. It was completed at the moment it was due.
  const source = given(3, LUNCH, 8, {
    completedAt: dueDateIn(2, subDays(now, 8)),
    overdueActionType: OverdueActionType.ESCALATE,
  });
  // The order follows the index, so ids ascend. The second was due at most four days after it was
  // issued nine days ago, hence it is overdue.
  return [
    given(0, AFTER_SCHOOL, 0, { note: 'Bring the borrowed books.' }),
    given(1, AFTER_SCHOOL, 9, {}),
    given(2, AFTER_SCHOOL, 15, { completedAt: subDays(now, 14), completedBy: 'clara-whitlock' }),
    source,
    given(4, AFTER_SCHOOL, 3, { source, issuedBy: undefined, completeBy: dueDateIn(3, now) }),
  ];
}
