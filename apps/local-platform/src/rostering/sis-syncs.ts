/*
 * Simulates runs of the roster sync and shapes them into the logs that the calls return. A run
 * holds its time and the totals for each kind of record, drawn at random within the number of
 * people at the school, and it changes nobody. One function then lists a run as separate lines and
 * another merges it into one message, and both link to the same file paths.
 */
import { create } from '@bufbuild/protobuf';
import { toDateTime } from '#domain/date/proto-date-converters.ts';
import {
  type sisSyncLogTotal,
  sisSyncLogTotalSchema,
  sisUnifiedSyncLogSchema,
} from '#generated/sis';
import type { School } from '../school.ts';
import { createRandom } from '../seed/create-random.ts';

/** A run of the sync, with the results for each kind of record. */
export interface SisSync {
  readonly at: Date;
  readonly totals: Readonly<Partial<Record<SisKind, sisSyncLogTotal>>>;
}

type SisKind = 'student' | 'teacher' | 'staff' | 'term' | 'section';

/**
 * Returns a sync for each night of the last two weeks, the newest first. Sundays include all kinds
 * of records, and other nights only people.
 */
export const seedSyncs = (school: School): SisSync[] =>
  Array.from({ length: 14 }, (_, night) => {
    const now = school.seededAt;
    // Night 0 is the day of the seed at 2:15, and night 13 is thirteen days earlier at 2:28. Date
    // carries a day below 1 into the month before, so on 5 March night 5 asks for day 0, the last
    // day of February.
    const at = new Date(now.getFullYear(), now.getMonth(), now.getDate() - night, 2, 15 + night);
    return runSync(school, at, !at.getDay());
  });

export function runSync({ seededName, people }: School, at: Date, isFull: boolean): SisSync {
  // The seed has the day of the month but no time, so another run on that day starts from the same
  // draws.
  const random = createRandom(`${seededName} ${at.getDate()}`);
  const count = (role: string) => [...people.values()].filter(one => one.role === role).length;
  // Staff, terms and sections come last, so the draws for students and teachers don't depend on
  // `isFull`.
  const sizes = {
    student: count('STUDENT'),
    teacher: count('TEACHER'),
    ...(isFull && { staff: count('STAFF'), term: 2, section: 175 }),
  };
  const totals = Object.entries(sizes).map(([kind, size]) => {
    // The limits keep the ignored count from going below zero. With a size of 1 and a draw of 2,
    // one is created, none is updated and none is ignored.
    const totalCreated = Math.min(random.below(3), size);
    const totalUpdated = Math.min(random.below(12), size - totalCreated);
    const total = create(sisSyncLogTotalSchema, {
      totalCreated,
      totalUpdated,
      totalIgnored: size - totalCreated - totalUpdated,
      totalArchived: random.below(2),
      totalErrors: random.below(10) ? 0 : 3,
      totalRestored: random.below(2),
    });
    return [kind, total];
  });
  return { at, totals: Object.fromEntries(totals) as SisSync['totals'] };
}

const pluralOf = (kind: SisKind): string => (kind === 'staff' ? kind : `${kind}s`);

/**
 * The path ends in the UTC day and the kind, such as 2026-05-12/students.csv.
 */
const fileOf = ({ hash }: School, { at }: SisSync, kind: SisKind): string =>
  `rostering/${hash}/${at.toISOString().slice(0, 10)}/${pluralOf(kind)}.csv`;

/** Returns a line for each kind of record. */
export const syncLogs = (school: School, sync: SisSync) =>
  (Object.entries(sync.totals) as [SisKind, sisSyncLogTotal][]).map(([kind, totals]) => ({
    type: pluralOf(kind),
    updatedat: toDateTime(sync.at),
    numcreated: totals.totalCreated,
    numupdated: totals.totalUpdated,
    numignored: totals.totalIgnored,
    numarchived: totals.totalArchived,
    numerrors: totals.totalErrors,
    filelink: fileOf(school, sync, kind),
  }));

export function unifiedSyncLog(school: School, sync: SisSync) {
  const log = create(sisUnifiedSyncLogSchema, { summary: { updatedat: toDateTime(sync.at) } });
  // A kind sets two fields, such as studentTotals and studentFileLink. Kinds that the run left
  // out, such as terms on a weekday, stay unset.
  for (const [kind, totals] of Object.entries(sync.totals) as [SisKind, sisSyncLogTotal][]) {
    log[`${kind}Totals`] = totals;
    log[`${kind}FileLink`] = fileOf(school, sync, kind);
  }
  return log;
}
