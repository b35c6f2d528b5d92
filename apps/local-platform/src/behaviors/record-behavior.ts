import { isSameSecond } from 'date-fns/isSameSecond';
import { BehaviorCategory } from '#domain/behavior/behavior-category.ts';
import { resetsBetween, stepFiresAt } from '#domain/behavior/automation-rules.ts';
import { PointsHistoryType } from '#domain/points/points-history-type.ts';
import type { Automation } from '#generated/automation';
import { clock } from '../clock.ts';
import { grantPass } from '../hall-pass/grant-pass.ts';
import { award } from '../points/ledger.ts';
import { isMember } from '../region.ts';
import { currentClass } from '../schedules/sections.ts';
import type { School } from '../school.ts';
import {
  type Counter,
  automationGroups,
  automationSteps,
  countersOf,
  lowerCounters,
} from './automations.ts';
import { behaviorRecords } from './behavior-records.ts';
import { usesBehaviors } from './behavior-rights.ts';
import { behaviorTypes, consequenceTypes } from './behavior-types.ts';
import { type Announce, collectNotices } from './collect-notices.ts';
import { recordConsequence } from './record-consequence.ts';
import { fillTemplate } from './send-notices.ts';
import { type StoredBehavior, dueDateIn, sourceOf } from './stored-records.ts';

type Given = Pick<StoredBehavior, 'typeId' | 'studentHash'> &
  Partial<
    Pick<StoredBehavior, 'issuedBy' | 'note' | 'imported' | 'listId' | 'source' | 'issuedAt'>
  > & {
    /** Whether the student already has a hall pass because of the same event. */
    readonly hasPass?: boolean;
  };

/**
 * Records a behavior, with its points, hall pass, notices and automations. The caller has checked
 * the rights. Does nothing if the module is off, or if the type is inactive or deleted. With
 * `announceLater`, the caller sends the notices.
 */
export function recordBehavior(
  school: School,
  { hasPass = false, ...given }: Given,
  announceLater?: Announce,
): StoredBehavior | undefined {
  const { typeId, studentHash, issuedBy, issuedAt = clock.now() } = given;
  const type = behaviorTypes(school).find(typeId);
  if (!usesBehaviors(school) || !type?.active || !isMember(school, studentHash)) return undefined;

  const { behaviors } = behaviorRecords(school);
  const behavior: StoredBehavior = {
    note: '',
    imported: false,
    ...given,
    id: behaviors.newId(),
    issuedAt,
    points: type.points,
    currentClass: currentClass(school, studentHash, issuedAt),
  };
  behaviors.byId.set(behavior.id, behavior);

  awardBehaviorPoints(school, behavior);
  // An import or a correction describes the past, so it must not create hall passes.
  if (!hasPass && !behavior.imported && !given.issuedAt) {
    grantPass(school, type.hallPassTypeId, studentHash, issuedBy, sourceOf(behavior));
  }
  const notices = collectNotices(school);
  const announce = announceLater ?? notices.announce;
  announce(behavior);
  countForAutomations(school, behavior, triggerOf(school, behavior), announce);
  notices.send();
  return behavior;
}

const triggerOf = (school: School, behavior: StoredBehavior): Trigger => ({
  ...behavior,
  kind: 'behaviors',
  type: behaviorTypes(school).recorded(behavior.typeId),
});

/** Counts a behavior with another type. */
export const recountBehavior = (school: School, behavior: StoredBehavior): void =>
  recount(school, behavior, triggerOf(school, behavior));

/** Corrects the date, and with it the class in which the student was. */
export function moveBehavior(school: School, behavior: StoredBehavior, date: Date): void {
  const { issuedAt: movedFrom } = behavior;
  behavior.issuedAt = date;
  if (isSameSecond(movedFrom, date)) return;
  behavior.currentClass = currentClass(school, behavior.studentHash, date);
  recount(school, behavior, { ...triggerOf(school, behavior), movedFrom });
}

export function awardBehaviorPoints(school: School, behavior: StoredBehavior, give = award): void {
  const { typeId, studentHash, points, issuedBy, imported, issuedAt } = behavior;
  const { name, categoryId } = behaviorTypes(school).recorded(typeId);
  const isGuidance = categoryId === BehaviorCategory.GUIDANCE;
  give(school, {
    personHash: studentHash,
    points,
    reason: name,
    issuedBy,
    imported,
    date: issuedAt,
    type: isGuidance ? PointsHistoryType.GUIDANCE : PointsHistoryType.PRAISE,
    source: sourceOf(behavior),
  });
}

interface Trigger {
  readonly kind: 'behaviors' | 'checkinReason';
  readonly type: { readonly id: number; readonly name: string };
  readonly studentHash: string;
  readonly issuedAt: Date;
  /** The date before a correction that has changed nothing else. */
  readonly movedFrom?: Date;
}

interface Counted {
  countedBy?: readonly Counter[];
}

/**
 * Increases the student's counter in each active group that counts the trigger, and runs the steps
 * that are due. A record from before a group's last reset doesn't count. After a correction, nothing
 * is counted twice, and groups to which the record no longer belongs lower their counters. Another date
 * counts a record only if a reset had left it out: it may be older than the group, for example.
 */
export function countForAutomations(
  school: School,
  record: Counted,
  trigger: Trigger,
  announce: Announce,
): void {
  const { kind, type, studentHash, issuedAt, movedFrom } = trigger;
  const { countedBy = [] } = record;
  const counters: Counter[] = [];
  const mayCount = usesBehaviors(school) && isMember(school, studentHash);
  for (const group of automationGroups(school).all()) {
    if (!group.triggers?.[kind].some(({ id }) => id === type.id)) continue;
    const counts = countersOf(school, group.id);
    const counter: Counter = counts.get(studentHash) ?? { count: 0 };
    const wasResetSince = (date: Date) =>
      (!!counter.setAt && counter.setAt > date) ||
      group.autoReset.some(entry => resetsBetween(entry, date, clock.now()));
    if (wasResetSince(issuedAt)) continue;
    const isCounted = countedBy.includes(counter);
    const isNew = group.active && mayCount && (!movedFrom || wasResetSince(movedFrom));
    if (!isCounted && !isNew) continue;
    counters.push(counter);
    if (isCounted) continue;
    counter.count++;
    counts.set(studentHash, counter);
    runSteps(school, group, counter, trigger, announce);
  }
  lowerCounters(countedBy.filter(one => !counters.includes(one)));
  record.countedBy = counters;
}

/** Assigns the consequences that are due at this count. */
function runSteps(
  school: School,
  { id, name }: Automation,
  counter: Counter,
  { type: counted, studentHash }: Trigger,
  announce: Announce,
): void {
  const { count, assigned = new Map<string, number>() } = counter;
  counter.assigned = assigned;
  const { consequences } = behaviorRecords(school);
  for (const step of automationSteps(school).all()) {
    const type = consequenceTypes(school).find(step.consequenceId?.value ?? 0);
    if (!type || step.automationId !== id || !stepFiresAt(step, count)) continue;
    const key = `${step.id}:${count}`;
    // A consequence that the office has deleted is assigned again.
    if (consequences.byId.has(assigned.get(key) ?? 0)) continue;
    const note = fillTemplate(step.enableNotes ? step.note : '', {
      behaviorCount: count,
      automationGroupName: step.name,
      behaviorName: counted.name,
      consequenceName: type.name,
    });
    const days = type.enableDueDate ? step.completeByDays : undefined;
    const given = {
      typeId: type.id,
      studentHash,
      note,
      completeBy: days && dueDateIn(days.value, clock.now()),
      automation: { id, name, stepName: step.name },
    };
    const consequence = recordConsequence(school, given, announce);
    if (consequence) assigned.set(key, consequence.id);
  }
}

/** Counts a corrected record, and announces the consequences together. */
export function recount(school: School, record: Counted, trigger: Trigger): void {
  const notices = collectNotices(school);
  countForAutomations(school, record, trigger, notices.announce);
  notices.send();
}
