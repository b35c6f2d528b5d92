import { addMinutes } from 'date-fns/addMinutes';
import { startOfDay } from 'date-fns/startOfDay';
import { OverdueActionType, requiresCompletion } from '#domain/behavior/consequence-rules.ts';
import { PointsHistoryType } from '#domain/points/points-history-type.ts';
import { clock } from '../clock.ts';
import { award } from '../points/ledger.ts';
import { isMember } from '../region.ts';
import { runLater } from '../run-later.ts';
import { type School, schoolData } from '../school.ts';
import { getSetting } from '../sorla/sorla-settings.ts';
import { behaviorRecords, dueDateSet } from './behavior-records.ts';
import { usesBehaviors } from './behavior-rights.ts';
import { consequenceTypes } from './behavior-types.ts';
import { type Announce, collectNotices } from './collect-notices.ts';
import { changeStickers } from './consequence-stickers.ts';
import { sendNotices } from './send-notices.ts';
import { type StoredConsequence, dueDateIn, isReplaced, sourceOf } from './stored-records.ts';

type Given = Pick<StoredConsequence, 'typeId' | 'studentHash'> &
  Partial<
    Pick<
      StoredConsequence,
      'issuedBy' | 'note' | 'imported' | 'listId' | 'completeBy' | 'source' | 'automation'
    >
  >;

/**
 * Records a consequence, with its points, stickers and notices. The caller has checked the rights.
 * Does nothing if consequences are off, or if the type is inactive or deleted.
 */
export function recordConsequence(
  school: School,
  given: Given,
  announce: Announce = one => sendNotices(school, [one]),
): StoredConsequence | undefined {
  const type = consequenceTypes(school).find(given.typeId);
  if (!type?.active || !isMember(school, given.studentHash)) return undefined;
  if (!usesBehaviors(school) || !getSetting(school, 'BM_CONSEQUENCE_ENABLE')) return undefined;

  const { consequences } = behaviorRecords(school);
  const now = clock.now();
  const consequence: StoredConsequence = {
    note: '',
    imported: false,
    ...given,
    id: consequences.newId(),
    issuedAt: now,
    ...(!requiresCompletion(type.typeId) && { completedAt: now, completeBy: undefined }),
  };
  consequences.byId.set(consequence.id, consequence);
  dueDateSet.emit(school, consequence);

  awardConsequencePoints(school, consequence);
  changeStickers(school, consequence);
  announce(consequence);
  return consequence;
}

interface Completion {
  readonly studentHash: string;
  readonly typeId: number;
  readonly time: Date;
  readonly source: string;
}

/**
 * Completes the student's oldest consequence of a type that was open at that time, as a check-in does.
 * The check-in may have been corrected long afterwards. So one from a later day stays open, and one
 * that has escalated since was served after all.
 */
export function completeEarliestConsequence(
  school: School,
  { studentHash, typeId, time, source }: Completion,
): void {
  const [earliest] = [...behaviorRecords(school).consequences.byId.values()]
    .filter(one => one.studentHash === studentHash && one.typeId === typeId)
    .filter(one => !one.completedAt || (isReplaced(one) && one.completedAt > time))
    .filter(({ issuedAt }) => startOfDay(issuedAt) <= time)
    .sort((a, b) => a.issuedAt.getTime() - b.issuedAt.getTime());
  if (!earliest) return;
  earliest.escalatedAt = earliest.completedAt;
  earliest.completedAt = time;
  earliest.completionSource = source;
}

export function awardConsequencePoints(
  school: School,
  consequence: StoredConsequence,
  give = award,
): void {
  const { typeId, studentHash, issuedBy, imported, issuedAt } = consequence;
  const { points, name } = consequenceTypes(school).recorded(typeId);
  give(school, {
    personHash: studentHash,
    points,
    reason: name,
    issuedBy,
    imported,
    date: issuedAt,
    type: PointsHistoryType.CONSEQUENCE,
    source: sourceOf(consequence),
  });
}

/** The consequences to check at each due date. Most of a day's are due at its end. */
const dueAt = schoolData(() => new Map<number, Set<StoredConsequence>>());

dueDateSet.on((school, consequence) => {
  const { completeBy, completedAt } = consequence;
  // An old record that is reactivated or corrected must not punish the student again.
  if (!completeBy || completedAt || completeBy <= clock.now()) return;
  const time = completeBy.getTime();
  const due = dueAt(school).get(time);
  if (!due) runLater(school, completeBy, () => runOverdueActions(school, time));
  dueAt(school).set(time, (due ?? new Set()).add(consequence));
});

function runOverdueActions(school: School, time: number): void {
  const due = dueAt(school).get(time) ?? [];
  dueAt(school).delete(time);
  const notices = collectNotices(school);
  for (const one of due) {
    // If the due date has changed since, a newer job handles it.
    if (one.completeBy?.getTime() === time) runOverdueAction(school, one, notices.announce);
  }
  notices.send();
}

function runOverdueAction(school: School, overdue: StoredConsequence, announce: Announce): void {
  const isOpen = behaviorRecords(school).consequences.byId.has(overdue.id) && !overdue.completedAt;
  if (!isOpen || overdue.overdueActionType || closesCycle(overdue)) return;

  const type = consequenceTypes(school).find(overdue.typeId);
  if (!type?.overdueActionId) return;
  const days = type.overdueActionDueDate?.value;
  // This runs around midnight. Days are counted from the day that ends; 0 days refer to the day
  // that begins.
  const from = addMinutes(clock.now(), days ? -1 : 1);
  const given = {
    typeId: type.overdueActionId,
    studentHash: overdue.studentHash,
    completeBy: days === undefined ? undefined : dueDateIn(days, from),
    source: overdue,
  };
  const next = recordConsequence(school, given, announce);
  if (!next) return;
  overdue.overdueActionType = type.overdueActionType;
  if (type.overdueActionType !== OverdueActionType.ESCALATE) return;
  overdue.completedAt = next.issuedAt;
  // A check-in that was corrected to an earlier day has nothing to do with it any more.
  overdue.completionSource = undefined;
}

/** Whether an earlier consequence in this chain of overdue actions has the same type. */
function closesCycle({ typeId, source }: StoredConsequence): boolean {
  for (let earlier = source; earlier; earlier = earlier.source) {
    if (earlier.typeId === typeId) return true;
  }
  return false;
}
