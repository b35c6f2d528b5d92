import { addBusinessDays } from 'date-fns/addBusinessDays';
import { endOfDay } from 'date-fns/endOfDay';
import { ConsequenceStatus } from '#domain/behavior/consequence-rules.ts';
import type { StudentSection } from '#generated/student_schedule';

export interface StoredRecord {
  readonly id: number;
  readonly studentHash: string;
  /** Absent when the system gave it. */
  readonly issuedBy?: string | undefined;
  readonly imported: boolean;
  /** The class or user list from which the student was picked. */
  readonly listId?: number | undefined;
  typeId: number;
  note: string;
  issuedAt: Date;
  manuallyUpdatedAt?: Date;
}

export interface StoredBehavior extends StoredRecord {
  /** What the type was worth when the behavior was given. */
  points: number;
  readonly currentClass?: StudentSection | undefined;
}

export interface StoredConsequence extends StoredRecord {
  completeBy?: Date | undefined;
  completedAt?: Date | undefined;
  /** Absent when a check-in or an escalation completed it. */
  completedBy?: string | undefined;
  /** The overdue action that has run for it. */
  overdueActionType?: string;
  /** The overdue consequence whose action gave this one. */
  readonly source?: StoredConsequence;
  readonly automation?: { readonly id: number; readonly name: string; readonly stepName: string };
}

export function statusOf({ completedAt, completeBy }: StoredConsequence, now: Date) {
  if (completedAt) return ConsequenceStatus.COMPLETE;
  const isLate = !!completeBy && completeBy.getTime() < now.getTime();
  return isLate ? ConsequenceStatus.OVERDUE : ConsequenceStatus.NOT_COMPLETED;
}

/** Weekends don't count, and 0 days is the end of the same day. */
export const dueDateIn = (days: number, from: Date): Date =>
  endOfDay(days ? addBusinessDays(from, days) : from);

export const originOf = ({ imported, source, automation }: StoredConsequence) => ({
  imported,
  sourceId: source?.id ?? 0,
  sourceOverdueActionType: source?.overdueActionType ?? '',
  automationName: automation?.name ?? '',
  actionName: automation?.stepName ?? '',
});
