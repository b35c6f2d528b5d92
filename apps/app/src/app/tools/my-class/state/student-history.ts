import { BehaviorCategory, toBehaviorCategory } from '#domain/behavior/behavior-category.ts';
import { type PastAssignment, type StudentHistory } from './my-class-types.ts';

export function toStudentHistory(past: readonly PastAssignment[]): StudentHistory {
  const ofCategory = (category: BehaviorCategory) =>
    past.filter(
      ({ assignmentType: type, data }) =>
        (type === 'behavior' || type === 'consequence') &&
        toBehaviorCategory(data.categoryId) === category,
    );
  return {
    praises: ofCategory(BehaviorCategory.PRAISE),
    guidances: ofCategory(BehaviorCategory.GUIDANCE),
    checkIns: past.filter(({ assignmentType }) => assignmentType === 'check_in'),
  };
}

const isBehavior = ({ assignmentType }: PastAssignment) => assignmentType === 'behavior';

/**
 * Counts behaviors only. Consequences affect neither the order nor the columns of the list layout.
 */
export const behaviorCount = (past: readonly PastAssignment[] = []): number =>
  past.filter(isBehavior).length;
