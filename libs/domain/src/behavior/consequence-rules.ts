import type { Consequence } from '#generated/pbis';
import { fromDateTime } from '../date/proto-date-converters.ts';
import type { ValueOf } from '../type/value-of.ts';
import { BehaviorCategory } from './behavior-category.ts';

/** The kind of a consequence type, carried in its `typeId`. */
export const ConsequenceCategoryType = {
  NOTIFICATION: 1,
  OTHER: 2,
  DETENTION: 3,
  REFERRAL: 4,
  WARNING: 5,
} as const;
export type ConsequenceCategoryType = ValueOf<typeof ConsequenceCategoryType>;

export const ConsequenceStatus = {
  COMPLETE: 'Completed',
  NOT_COMPLETED: 'Not completed',
  OVERDUE: 'Overdue',
} as const;
export type ConsequenceStatus = ValueOf<typeof ConsequenceStatus>;

/** ESCALATE replaces an overdue consequence with another; ADDITIONAL adds one beside it. */
export const OverdueActionType = { ESCALATE: 'ESCALATE', ADDITIONAL: 'ADDITIONAL' } as const;
export type OverdueActionType = ValueOf<typeof OverdueActionType>;

const { NOTIFICATION, OTHER, DETENTION, REFERRAL, WARNING } = ConsequenceCategoryType;

/** "Detention" for DETENTION; empty for an unknown kind. */
export function consequenceKindLabel(kind: number | undefined): string {
  const [name = ''] = Object.entries(ConsequenceCategoryType).find(([, id]) => id === kind) ?? [];
  return name.charAt(0) + name.slice(1).toLowerCase();
}

const toOption = (value: number) => ({ label: consequenceKindLabel(value), value });

export const CONSEQUENCE_CATEGORY_OPTIONS = {
  [BehaviorCategory.PRAISE]: [NOTIFICATION, OTHER].map(toOption),
  [BehaviorCategory.GUIDANCE]: [DETENTION, REFERRAL, WARNING, OTHER].map(toOption),
};
export const CONSEQUENCE_KIND_OPTIONS = Object.values(ConsequenceCategoryType).map(toOption);
export const CONSEQUENCE_STATUS_OPTIONS = Object.values(ConsequenceStatus).map(value => ({
  label: value,
  value,
}));

/**
 * Whether somebody has to mark a consequence of this kind as completed. The others are complete as
 * soon as they are given.
 */
export const requiresCompletion = (kind: number | null | undefined): boolean =>
  kind === DETENTION || kind === REFERRAL;

/**
 * When the consequence was completed. The backend sends the epoch for "not completed", which falls
 * in 1969 or 1970 depending on the time zone.
 */
export const completionTimeOf = ({ completedAt }: Pick<Consequence, 'completedAt'>) =>
  completedAt && completedAt.year > 1970 ? fromDateTime(completedAt) : undefined;

type Origin = Pick<Consequence, 'imported' | 'sourceOverdueActionType' | 'automationName'>;

/** What gave a consequence: an import, an overdue action, an automation, or else the person. */
export function assignerLabel(origin: Origin, personName = ''): string {
  if (origin.imported) return 'Imported';
  if (origin.sourceOverdueActionType === OverdueActionType.ESCALATE) return 'Escalated';
  if (origin.sourceOverdueActionType) return 'Additional';
  return origin.automationName || personName;
}

/** What completed a consequence: the person, its own overdue action, or else a check-in. */
export function completerLabel(
  kind: number | undefined,
  overdueActionType: string,
  person: { readonly firstName: string; readonly lastName: string } | undefined,
): string {
  if (!requiresCompletion(kind)) return '';
  if (person) return `${person.firstName} ${person.lastName}`;
  return overdueActionType === OverdueActionType.ESCALATE ? 'Escalated' : 'Check in automation';
}
