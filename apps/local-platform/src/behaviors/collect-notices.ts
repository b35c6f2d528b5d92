import { groupBy } from '../lists/group-by.ts';
import type { School } from '../school.ts';
import { sendNotices } from './send-notices.ts';
import { type AnyRecord, isBehavior } from './stored-records.ts';

/** Announces a new record, at once or together with others. */
export type Announce = (record: AnyRecord) => void;

/**
 * Collects the notices about what is recorded together: the rows of an import, or a behavior with
 * the consequences that it triggers. `send` sends one for each student and type.
 */
export function collectNotices(school: School) {
  const records: AnyRecord[] = [];
  const announce: Announce = record => records.push(record);
  function send(): void {
    const together = groupBy(records, one => `${one.studentHash} ${isBehavior(one)} ${one.typeId}`);
    for (const group of together.values()) sendNotices(school, group);
  }
  return { announce, send };
}
