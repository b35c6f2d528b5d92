import { Permission } from '#domain/role/permission.ts';
import { isStaffRole } from '#domain/role/staff-roles.ts';
import { clock } from '../clock.ts';
import { personChanged, storePerson } from '../people/people-events.ts';
import { displayNameOf } from '../people/person-view.ts';
import { servesAllSchools } from '../people/visible-people.ts';
import type { Person, School } from '../school.ts';

const kioskHashOf = (school: School, owner: Person) => `kiosk-${school.id}-${owner.hash}`;

/** Each staff member has their own kiosk account, so that their PIN unlocks only their devices. */
export function kioskAccountOf(school: School, owner: Person): Person {
  const servesDistrict = !owner.parentGroup?.length && servesAllSchools(owner);
  const hash = kioskHashOf(school, owner);
  const kiosk: Person = {
    hash,
    firstName: displayNameOf(owner),
    lastName: 'Kiosk',
    role: 'KIOSK',
    email: '',
    studentId: '',
    grade: '',
    birthdate: undefined,
    parentHashes: [],
    isRegistered: true,
    isArchived: false,
    isInactive: false,
    joined: school.people.get(hash)?.joined ?? clock.now(),
    ...(owner.parentGroup && { parentGroup: owner.parentGroup }),
    ...(servesDistrict && {
      permissionOverrides: { [Permission.GROUP_ALLOW_ANY_PARENT_GROUP]: true },
    }),
  };
  school.people.set(hash, kiosk);
  return kiosk;
}

// Otherwise the kiosk of somebody who has left could still check students in, and that of somebody
// else would go on serving their former schools.
personChanged.on((school, owner) => {
  const kiosk = school.people.get(kioskHashOf(school, owner));
  if (!kiosk || kiosk.isArchived) return;
  if (owner.isArchived || !isStaffRole(owner.role)) {
    storePerson(school, { ...kiosk, isArchived: true });
  } else kioskAccountOf(school, owner);
});
