import type { School } from '../school.ts';
import { archivePerson } from './archive-person.ts';
import { personArchived, personRoleChanged } from './people-events.ts';

/**
 * A super administrator gets a record in each Sorla that they open. Any of them would open all Sorlas
 * again, so they end together.
 */
function endOtherRecords(school: School, hash: string): void {
  for (const other of school.region.schools) {
    const record = other.people.get(hash);
    if (other !== school && record?.role === 'SUPERADMIN' && !record.isArchived)
      archivePerson(other, record);
  }
}

personArchived.on((school, { hash, role }) => {
  if (role === 'SUPERADMIN') endOtherRecords(school, hash);
});

personRoleChanged.on((school, { before }) => {
  if (before.role === 'SUPERADMIN') endOtherRecords(school, before.hash);
});
