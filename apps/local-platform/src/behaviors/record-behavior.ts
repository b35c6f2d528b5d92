import { BehaviorCategory } from '#domain/behavior/behavior-category.ts';
import { resetsBetween, stepFiresAt } from '#domain/behavior/automation-rules.ts';
import { PointsHistoryType } from '#domain/points/points-history-type.ts';
import { clock } from '../clock.ts';
import { grantPass } from '../hall-pass/grant-pass.ts';
import { award } from '../points/ledger.ts';
import { isMember } from '../region.ts';
import { currentClass } from '../schedules/sections.ts';
import type { School } from '../school.ts';
import { type Counter, automationGroups, automationSteps, countersOf } from './automations.ts';
import { behaviorRecords } from './behavior-records.ts';
import { usesBehaviors } from './behavior-rights.ts';
import { behaviorTypes, consequenceTypes } from './behavior-types.ts';
import { recordConsequence } from './record-consequence.ts';
import { fillTemplate, sendNotices } from './send-notices.ts';
import { type StoredBehavior, dueDateIn } from './stored-records.ts';

type Given = Pick<StoredBehavior, 'typeId' | 'studentHash'> &
  Partial<Pick<StoredBehavior, 'issuedBy' | 'note' | 'imported' | 'listId'>>;

/**
 * Records a behavior, with its points, hall pass, notices and automations. The caller has checked
 * the rights. Does nothing if the module is off, or if the type is inactive or deleted. An import
 * sends the notices itself.
 */
export function recordBehavior(school: School, given: Given): StoredBehavior | undefined {
  const { typeId, studentHash, issuedBy } = given;
  const type = behaviorTypes(school).find(typeId);
  if (!usesBehaviors(school) || !type?.active || !isMember(school, studentHash)) return undefined;

  const { behaviors } = behaviorRecords(school);
  const behavior: StoredBehavior = {
    note: '',
    imported: false,
    ...given,
    id: behaviors.newId(),
    issuedAt: clock.now(),
    points: type.points,
    currentClass: currentClass(school, studentHash),
  };
  behaviors.byId.set(behavior.id, behavior);

  awardBehaviorPoints(school, behavior);
  // An import describes the past, so it must not create hall passes.
  if (!behavior.imported) grantPass(school, type.hallPassTypeId, studentHash, issuedBy);
  if (!behavior.imported) sendNotices(school, [behavior]);
  behavior.countedBy = countForAutomations(school, studentHash, 'behaviors', type);
  return behavior;
}

export function awardBehaviorPoints(school: School, behavior: StoredBehavior, give = award): void {
  const { id, typeId, studentHash, points, issuedBy, imported, issuedAt } = behavior;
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
    source: `behavior:${id}`,
  });
}

/**
 * Increases the student's counter in each active group that counts the trigger, and runs the steps
 * that are due. Returns the counters. Store them in the record, and lower them if it is deleted. A
 * record from before a group's last automatic reset doesn't count.
 */
export function countForAutomations(
  school: School,
  studentHash: string,
  kind: 'behaviors' | 'checkinReason',
  trigger: { readonly id: number; readonly name: string },
  issuedAt = clock.now(),
): Counter[] {
  const counters: Counter[] = [];
  if (!usesBehaviors(school) || !isMember(school, studentHash)) return counters;
  const { consequences } = behaviorRecords(school);
  for (const { id, name, active, triggers, autoReset } of automationGroups(school).all()) {
    if (!active || !triggers?.[kind].some(counted => counted.id === trigger.id)) continue;
    if (autoReset.some(entry => resetsBetween(entry, issuedAt, clock.now()))) continue;
    const group = countersOf(school, id);
    const counter: Counter = group.get(studentHash) ?? { count: 0 };
    const assigned = (counter.assigned ??= new Map<string, number>());
    const count = ++counter.count;
    group.set(studentHash, counter);
    counters.push(counter);

    for (const step of automationSteps(school).all()) {
      const type = consequenceTypes(school).find(step.consequenceId?.value ?? 0);
      if (!type || step.automationId !== id || !stepFiresAt(step, count)) continue;
      const key = `${step.id}:${count}`;
      // A consequence that the office has deleted is assigned again.
      if (consequences.byId.has(assigned.get(key) ?? 0)) continue;
      const note = fillTemplate(step.enableNotes ? step.note : '', {
        behaviorCount: count,
        automationGroupName: step.name,
        behaviorName: trigger.name,
        consequenceName: type.name,
      });
      const days = type.enableDueDate ? step.completeByDays : undefined;
      const consequence = recordConsequence(school, {
        typeId: type.id,
        studentHash,
        note,
        completeBy: days && dueDateIn(days.value, clock.now()),
        automation: { id, name, stepName: step.name },
      });
      if (consequence) assigned.set(key, consequence.id);
    }
  }
  return counters;
}
