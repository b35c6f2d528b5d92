import { addBusinessDays } from 'date-fns/addBusinessDays';
import { endOfDay } from 'date-fns/endOfDay';
import { startOfSecond } from 'date-fns/startOfSecond';
import { ConsequenceStatus, OverdueActionType } from '#domain/behavior/consequence-rules.ts';
import type { StudentSection } from '#generated/student_schedule';
import type { Counter } from './automations.ts';

export interface StoredRecord {
  readonly id: number;
  readonly studentHash: string;
  /** Undefined if the system created it. */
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
  /** The points of the type when the behavior was recorded. */
  points: number;
  currentClass?: StudentSection | undefined;
  /** The record that caused it, as in "checkin:17". The behavior goes when that is taken back. */
  readonly source?: string | undefined;
  /** The counters of the automations that have counted it. */
  countedBy?: readonly Counter[];
}

export interface StoredConsequence extends StoredRecord {
  completeBy?: Date | undefined;
  completedAt?: Date | undefined;
  /** Undefined if a check-in or an escalation completed it. */
  completedBy?: string | undefined;
  /** The check-in that completed it, as in "checkin:17". */
  completionSource?: string | undefined;
  /** When it escalated, if that check-in was corrected only afterwards. Without it, this counts again. */
  escalatedAt?: Date | undefined;
  /** The sticker that the student wears because of this consequence. */
  stickerId?: number | undefined;
  /** The overdue action that was carried out. */
  overdueActionType?: string | undefined;
  /** The overdue consequence from which this one followed. */
  readonly source?: StoredConsequence;
  readonly automation?: { readonly id: number; readonly name: string; readonly stepName: string };
}

export type AnyRecord = StoredBehavior | StoredConsequence;

export const isBehavior = (record: AnyRecord): record is StoredBehavior => 'points' in record;

/** Identifies the record in what follows from it, such as its points. */
export const sourceOf = (record: AnyRecord): string =>
  `${isBehavior(record) ? 'behavior' : 'consequence'}:${record.id}`;

export function statusOf({ completedAt, completeBy }: StoredConsequence, now: Date) {
  if (completedAt) return ConsequenceStatus.COMPLETE;
  const isLate = !!completeBy && completeBy.getTime() < now.getTime();
  return isLate ? ConsequenceStatus.OVERDUE : ConsequenceStatus.NOT_COMPLETED;
}

/**
 * Weekends don't count. 0 days mean the end of the same day, in whole seconds like the due dates that
 * staff choose. Whatever is due at the same time causes one notice.
 */
export const dueDateIn = (days: number, from: Date): Date =>
  startOfSecond(endOfDay(days ? addBusinessDays(from, days) : from));

/** Whether only the consequence to which it has escalated makes it complete. */
export const isReplaced = (one: StoredConsequence): boolean =>
  one.overdueActionType === OverdueActionType.ESCALATE &&
  !one.completedBy &&
  (!one.completionSource || one.completedAt === one.escalatedAt);

export const originOf = ({ imported, source, automation }: StoredConsequence) => ({
  imported,
  sourceId: source?.id ?? 0,
  sourceOverdueActionType: source?.overdueActionType ?? '',
  automationName: automation?.name ?? '',
  actionName: automation?.stepName ?? '',
});
