/*
 * Records one type of behavior or consequence for many students, from rows that name them by
 * student ID or email. The type and the caller's right to assign it are checked once, before any
 * row. Each row is then matched to a person and recorded at once, or refused with a reason that
 * doesn't stop the others. Notices wait until the end, so that a student gets one for several
 * records, while progress is reported between batches.
 */
import { setImmediate } from 'node:timers/promises';
import { idNumberFinder } from '#domain/student-id/id-number-finder.ts';
import type { BulkBehaviorPerson } from '#generated/pbis';
import { PbisManager } from '#generated/services/pbis_manager';
import { callerOf } from '../caller.ts';
import { groupBy } from '../lists/group-by.ts';
import { visiblePeople } from '../people/visible-people.ts';
import { platformService } from '../platform-service.ts';
import type { Person, School } from '../school.ts';
import { MANAGERS, ensureAssignable } from './behavior-rights.ts';
import { behaviorTypes, consequenceTypes } from './behavior-types.ts';
import { collectNotices } from './collect-notices.ts';
import { recordBehavior } from './record-behavior.ts';
import { recordConsequence } from './record-consequence.ts';

const BATCH_SIZE = 100;

/** A larger count is most likely an ID in the wrong column. */
const MAX_COUNT = 100;

/**
 * Returns a function that finds the person in a row, or returns the reason for refusing the row.
 */
function createMatcher(school: School, caller: Person) {
  const people = visiblePeople(school, caller).filter(({ isArchived }) => !isArchived);
  const visible = new Set(people);
  // Searches everybody, also people whom the caller can't see or who are archived. The check
  // against `visible` below refuses those.
  const findByNumber = idNumberFinder(school.people.values());
  const byEmail = groupBy(people, ({ email }) => email.toLowerCase());
  return ({ studentId, email, count }: BulkBehaviorPerson): Person | string => {
    if (!studentId && !email) return 'Missing student ID or email';
    if (count < 0 || count > MAX_COUNT) return `The count must be from 1 to ${MAX_COUNT}`;
    const [person, other] = studentId
      ? findByNumber(studentId)
      : (byEmail.get(email.toLowerCase()) ?? []);
    if (other) return 'Several people match this row';
    return person && visible.has(person)
      ? person
      : `Nobody has this ${studentId ? 'student ID' : 'email'}`;
  };
}

export const importCalls = platformService(PbisManager, { importBehaviors: MANAGERS }, school => ({
  async *importBehaviors({ behaviorId, consequenceId, people: rows }, context) {
    const caller = callerOf(context);
    const type = consequenceId
      ? consequenceTypes(school).require(consequenceId)
      : behaviorTypes(school).require(behaviorId);
    ensureAssignable(school, caller, type);
    const record = consequenceId ? recordConsequence : recordBehavior;
    const given = { typeId: type.id, issuedBy: caller.hash, imported: true };
    const match = createMatcher(school, caller);

    let totalCreated = 0;
    const notices = collectNotices(school);
    const error: { index: number; message: string }[] = [];
    // Copies the errors, because later rows add to the list after a report was handed out.
    const report = (progress: number) => ({
      totalCreated,
      progress,
      totalProgress: progress,
      totalSkipped: error.length,
      error: [...error],
    });

    try {
      for (const [index, row] of rows.entries()) {
        // Lets other requests run between batches. People may change or be deleted meanwhile.
        if (index > 0 && index % BATCH_SIZE === 0) {
          yield report(index / rows.length);
          await setImmediate();
        }
        const person = match(row);
        if (typeof person === 'string') {
          error.push({ index, message: person });
          continue;
        }
        // A count that wasn't set arrives as 0 and makes one record.
        for (let left = row.count || 1; left > 0; left--) {
          const one = record(school, { ...given, studentHash: person.hash }, notices.announce);
          if (one) totalCreated++;
        }
      }
    } finally {
      // Also if the caller has stopped listening.
      notices.send();
    }
    yield report(1);
  },
}));
