import { personDeleted } from '../people/people-events.ts';
import { schoolEvent } from '../school-event.ts';
import { schoolData } from '../school.ts';
import { seedRecords } from './seed-records.ts';
import type { StoredConsequence, StoredRecord } from './stored-records.ts';

/**
 * Emitted when an open consequence gets a due date that has to be watched: when it is seeded,
 * given, moved or reactivated.
 */
export const dueDateSet = schoolEvent<StoredConsequence>();

function createStore<T extends StoredRecord>(seeded: T[]) {
  let lastId = seeded.length;
  return { byId: new Map(seeded.map(record => [record.id, record])), newId: () => ++lastId };
}

/** Records are changed in place. No call reads archived records, so archiving deletes them. */
export const behaviorRecords = schoolData(school => {
  const { behaviors, consequences } = seedRecords(school);
  for (const consequence of consequences) {
    dueDateSet.emit(school, consequence);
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
