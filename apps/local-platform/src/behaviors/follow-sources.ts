import { startOfDay } from 'date-fns/startOfDay';
import { redate } from '../points/ledger.ts';
import type { School } from '../school.ts';
import { takenBack } from '../taken-back.ts';
import { behaviorRecords, dueDateSet } from './behavior-records.ts';
import { moveBehavior } from './record-behavior.ts';
import { removeBehaviors } from './remove-records.ts';
import { type StoredBehavior, type StoredConsequence, sourceOf } from './stored-records.ts';

/** Returns the behaviors that check-ins have caused, and the consequences that they have completed. */
function recordsFrom(school: School, sources: ReadonlySet<string>) {
  const { behaviors, consequences } = behaviorRecords(school);
  const caused: StoredBehavior[] = [];
  const completed: StoredConsequence[] = [];
  // A whole class may check in at once, so don't copy all records.
  for (const one of behaviors.byId.values()) if (sources.has(one.source ?? '')) caused.push(one);
  for (const one of consequences.byId.values()) {
    if (sources.has(one.completionSource ?? '')) completed.push(one);
  }
  return { caused, completed };
}

takenBack.on((school, { sources, correction }) => {
  const { caused, completed } = recordsFrom(school, sources);
  const replaced = caused.filter(({ typeId }) => typeId !== correction?.behaviorType);
  removeBehaviors(school, replaced, correction);
  for (const consequence of completed) {
    consequence.completedAt = consequence.escalatedAt;
    consequence.completionSource = undefined;
    dueDateSet.emit(school, consequence);
  }
});

/** Whether this record has caused a behavior of that type, which nobody has deleted since. */
export const hasCaused = (school: School, source: string, typeId: number): boolean =>
  recordsFrom(school, new Set([source])).caused.some(one => one.typeId === typeId);

/** Call it when the date of a check-in was corrected. */
export function redateRecords(school: School, source: string, date: Date): void {
  const { caused, completed } = recordsFrom(school, new Set([source]));
  for (const behavior of caused) {
    moveBehavior(school, behavior, date);
    redate(school, sourceOf(behavior), date);
  }
  for (const consequence of completed) {
    const { issuedAt, escalatedAt } = consequence;
    // Nobody serves a detention before the day on which it is given, or after it has escalated.
    const isServed = startOfDay(issuedAt) <= date && !(escalatedAt && escalatedAt <= date);
    consequence.completedAt = isServed ? date : escalatedAt;
    dueDateSet.emit(school, consequence);
  }
}
