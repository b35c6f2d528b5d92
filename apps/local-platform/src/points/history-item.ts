/*
 * Turns a ledger entry into the message for one line of a points history, which both the profile
 * and the history report show. Hashes and team IDs in the entry are resolved against the school's
 * current data, so names are those of today.
 */
import { toDateTime } from '#domain/date/proto-date-converters.ts';
import { roleFromType } from '#domain/role-catalogue/role-from-type.ts';
import { membershipLists } from '../membership-list/membership-lists.ts';
import { displayNameOf } from '../people/person-view.ts';
import { reportPerson } from '../reports/report-person.ts';
import type { Person, School } from '../school.ts';
import type { PointsEntry } from './points-entry.ts';

/** In a `PointsHistoryItemPerson`, `badgeRoleName` contains the type of the role. */
export const historyPerson = (school: School, person: Person) => ({
  ...reportPerson(school, person),
  badgeRoleName: person.role,
  badgeIconColor: roleFromType(person.role).iconColor,
});

/**
 * Contains only the name of the person who gave the points, because students can read their own
 * history.
 */
export function historyItem(school: School, entry: PointsEntry) {
  // An entry for a person has no team, so it goes out with teamId 0. A team that isn't found gets
  // a blank name.
  const { id, type, points, reason, date, imported = false, teamId = 0 } = entry;
  // If no person is found, the spread below leaves out the issuedTo key altogether. The same goes
  // for issuedBy, as with points from the system.
  const recipient = school.people.get(entry.personHash ?? '');
  const issuer = school.people.get(entry.issuedBy ?? '');
  return {
    id,
    type,
    points,
    reason,
    imported,
    teamId,
    teamName: membershipLists(school).get(teamId)?.name ?? '',
    date: toDateTime(date),
    ...(recipient && { issuedTo: historyPerson(school, recipient) }),
    ...(issuer && {
      issuedBy: {
        personHash: issuer.hash,
        name: displayNameOf(issuer),
        firstName: issuer.firstName,
        lastName: issuer.lastName,
        badgeRoleName: issuer.role,
      },
    }),
  };
}
