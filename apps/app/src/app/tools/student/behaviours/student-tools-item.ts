/*
 * Converts the generated messages for behaviors and consequences into one flat item type, and
 * defines when such an item is active or overdue. `toStudentToolsItem` picks the converter by the
 * case of the message. The two predicates then work on the converted item, so the service and the
 * components share one definition of both states.
 */
import { BehaviorCategory, toBehaviorCategory } from '#domain/behavior/behavior-category.ts';
import { completionTimeOf } from '#domain/behavior/consequence-rules.ts';
import { fromDateTime } from '#domain/date/proto-date-converters.ts';
import type { Consequence, ConsequenceOrBehavior, PbisBehavior } from '#generated/pbis';

/** A behavior or a consequence, as the student sees it. */
export interface StudentToolsItem {
  /**
   * Prefixed with the kind, because a behavior and a consequence may have the same number.
   */
  readonly id: string;
  readonly name: string;
  readonly isPraise: boolean;
  readonly isConsequence: boolean;
  readonly assignedBy: string;
  readonly displayDate: Date | undefined;
  readonly note: string;
  /** The fields from here on exist only for consequences. */
  readonly consequenceId?: number;
  /** The overdue consequence from which this one followed. */
  readonly sourceId?: number;
  readonly sourceOverdueActionType?: string;
  readonly status?: string;
  readonly complete?: boolean;
  readonly completeBy?: Date | undefined;
  readonly completeAt?: Date | undefined;
  /** The overdue action that was applied to this consequence. */
  readonly overdueActionType?: string;
  readonly automationName?: string;
}

/**
 * Trimming removes the stray space if one name is empty: 'Ana' and '' give 'Ana'. A missing person
 * gives an empty text.
 */
const nameOf = (person: { firstName: string; lastName: string } | undefined): string =>
  person ? `${person.firstName} ${person.lastName}`.trim() : '';

const isPraise = (type: { categoryId: number } | undefined): boolean =>
  toBehaviorCategory(type?.categoryId) === BehaviorCategory.PRAISE;

const fromBehavior = ({ id, type, creator, createdAt, message }: PbisBehavior) => ({
  id: `behavior ${id}`,
  name: type?.name ?? '',
  isPraise: isPraise(type),
  isConsequence: false,
  assignedBy: nameOf(creator),
  displayDate: createdAt && fromDateTime(createdAt),
  note: message,
});

function fromConsequence(consequence: Consequence): StudentToolsItem {
  const { id, type, issuedByPerson, issuedAt, completeBy, notes } = consequence;
  const { status, complete, sourceId, sourceOverdueActionType } = consequence;
  const { overdueActionType, automationName } = consequence;
  return {
    id: `consequence ${id}`,
    name: type?.name ?? '',
    isPraise: isPraise(type),
    isConsequence: true,
    assignedBy: nameOf(issuedByPerson),
    displayDate: issuedAt && fromDateTime(issuedAt),
    note: notes,
    consequenceId: id,
    completeBy: completeBy && fromDateTime(completeBy),
    completeAt: completionTimeOf(consequence),
    status,
    complete,
    sourceId,
    sourceOverdueActionType,
    overdueActionType,
    automationName,
  };
}

/**
 * Returns an array so that `flatMap` can drop messages with neither case set.
 */
export const toStudentToolsItem = ({ item }: ConsequenceOrBehavior): StudentToolsItem[] => {
  if (item.case === 'consequence') return [fromConsequence(item.value)];
  return item.case === 'behavior' ? [fromBehavior(item.value)] : [];
};

/**
 * A behavior is never active. A consequence without a `complete` value counts as still open.
 */
export const isActive = ({ isConsequence, complete }: StudentToolsItem): boolean =>
  isConsequence && !complete;

/**
 * The comparison is strict: something due at 10:00 is not yet overdue at 10:00, but is at 10:01.
 * Completed consequences and those without a due date are never overdue.
 */
export const isOverdue = (item: StudentToolsItem, now: Date): boolean =>
  isActive(item) && !!item.completeBy && item.completeBy < now;
