/*
 * Checks the totals that toSisImport derives from a sync log.
 */
import { create } from '@bufbuild/protobuf';
import { expect, it } from 'vitest';
import { sisUnifiedSyncLogSchema } from '#generated/sis';
import { toSisImport } from './sis-imports.ts';

it('counts what came in apart from what was archived or failed', () => {
  const log = create(sisUnifiedSyncLogSchema, {
    studentTotals: {
      totalCreated: 5,
      totalUpdated: 2,
      totalRestored: 1,
      totalIgnored: 3,
      totalArchived: 4,
      totalErrors: 6,
    },
    termTotals: { totalIgnored: 2, totalArchived: 1 },
    termFileLink: 'terms.csv',
  });
  // Students give 5 + 2 + 1 + 3 = 11 and terms 2, so 13 came in. Archived is 4 + 1 = 5, and the 6
  // errors are in neither sum. Teachers have no totals, hence 0.
  expect(toSisImport(log, 0)).toMatchObject({
    totalIncoming: 13,
    totalArchived: 5,
    totalStudents: 11,
    totalTeachers: 0,
    details: [{ title: 'Students' }, { title: 'Terms', total: 2, files: 'terms.csv' }],
  });
});
