import { personDeleted } from '../people/people-events.ts';
import { schoolEvent } from '../school-event.ts';
import { schoolData } from '../school.ts';
import { seedRecords } from './seed-records.ts';
import type { StoredConsequence, StoredRecord } from './stored-records.ts';

/** An open consequence has a due date to be watched: it was seeded, given, moved or reactivated. */
export const dueDateSet = schoolEvent<StoredConsequence>();

function createStore<T extends StoredRecord>(seeded: T[]) {
  let lastId = seeded.length;
  return { byId: new Map(seeded.map(record => [record.id, record])), newId: () => ++lastId };
}

/** Records change in place. No call reads an archived one again, so archiving removes it. */
export const behaviorRecords = schoolData(school => {
  const { behaviors, consequences } = seedRecords(school);
  for (const consequence of consequences) {
    if (consequence.completeBy && consequence.completeBy > school.seededAt) {
      dueDateSet.emit(school, consequence);
    }
  }
  return { behaviors: createStore(behaviors), consequences: createStore(consequences) };
});

personDeleted.on((school, { hash }) => {
  const { behaviors, consequences } = behaviorRecords(school);
  for (const { byId } of [behaviors, consequences]) {
    for (const { id, studentHash } of byId.values()) {
      if (studentHash === hash) byId.delete(id);
    }
  }
});
