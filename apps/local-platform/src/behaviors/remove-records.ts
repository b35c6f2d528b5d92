import { requiresCompletion } from '#domain/behavior/consequence-rules.ts';
import { revoke } from '../points/ledger.ts';
import type { School } from '../school.ts';
import { type Correction, takenBack } from '../taken-back.ts';
import { lowerCounters } from './automations.ts';
import { behaviorRecords, dueDateSet } from './behavior-records.ts';
import { consequenceTypes } from './behavior-types.ts';
import { withdrawSticker } from './consequence-stickers.ts';
import {
  type StoredBehavior,
  type StoredConsequence,
  isReplaced,
  sourceOf,
} from './stored-records.ts';

/**
 * Deletes behaviors with their points, counts and hall passes. Consequences that an automation has
 * given for them stay, as the question before archiving says.
 */
export function removeBehaviors(
  school: School,
  behaviors: readonly StoredBehavior[],
  correction?: Correction,
): void {
  const { byId } = behaviorRecords(school).behaviors;
  const removed = behaviors.filter(({ id }) => byId.delete(id));
  if (!removed.length) return;
  for (const behavior of removed) {
    lowerCounters(behavior.countedBy);
    revoke(school, sourceOf(behavior));
  }
  takenBack.emit(school, { sources: new Set(removed.map(sourceOf)), correction });
}

const mustBeServed = (school: School, { typeId }: StoredConsequence): boolean =>
  requiresCompletion(consequenceTypes(school).recorded(typeId).typeId);

/**
 * Reopens the overdue consequence from which this one followed, so that it can be given a new due date.
 * Does nothing if the student has served this one, or if it was overdue itself.
 */
function reopenSource(school: School, consequence: StoredConsequence): void {
  const { source, completedAt } = consequence;
  if (!source || (completedAt && mustBeServed(school, consequence))) return;
  if (isReplaced(source) && mustBeServed(school, source)) {
    source.completedAt = undefined;
    // If it was deleted before this one, its own source is still waiting for that.
    if (!behaviorRecords(school).consequences.byId.has(source.id)) reopenSource(school, source);
  }
  source.overdueActionType = undefined;
  source.escalatedAt = undefined;
  dueDateSet.emit(school, source);
}

/** Deletes a consequence with its points and sticker. The one to which it has escalated stays. */
export function removeConsequence(school: School, consequence: StoredConsequence): void {
  if (!behaviorRecords(school).consequences.byId.delete(consequence.id)) return;
  withdrawSticker(school, consequence);
  revoke(school, sourceOf(consequence));
  reopenSource(school, consequence);
}
