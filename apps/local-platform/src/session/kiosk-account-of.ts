import { Permission } from '#domain/role/permission.ts';
import { isStaffRole } from '#domain/role/staff-roles.ts';
import { clock } from '../clock.ts';
import { personMoved, personRoleChanged, storePerson } from '../people/people-events.ts';
import { displayNameOf } from '../people/person-view.ts';
import { servesAllSchools } from '../people/visible-people.ts';
import { isMember } from '../region.ts';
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
    joined: school.people.get(hash)?.joined ?? clock.now(),
    ...(owner.parentGroup && { parentGroup: owner.parentGroup }),
    ...(servesDistrict && {
      permissionOverrides: { [Permission.GROUP_ALLOW_ANY_PARENT_GROUP]: true },
    }),
  };
  school.people.set(hash, kiosk);
  return kiosk;
}

/** Archives the kiosk account of somebody who has left. It could still check students in. */
export function closeKiosk(school: School, owner: Person): void {
  const kiosk = school.people.get(kioskHashOf(school, owner));
  if (kiosk) storePerson(school, { ...kiosk, isArchived: true });
}

// A kiosk serves the schools of its owner.
for (const event of [personMoved, personRoleChanged]) {
  event.on((school, { after }) => {
    if (!isStaffRole(after.role)) closeKiosk(school, after);
    else if (isMember(school, kioskHashOf(school, after))) kioskAccountOf(school, after);
  });
}
