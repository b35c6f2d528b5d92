import { Permission } from '#domain/role/permission.ts';
import { clock } from '../clock.ts';
import { displayNameOf } from '../people/person-view.ts';
import { servesAllSchools } from '../people/visible-people.ts';
import type { Person, School } from '../school.ts';

export const kioskHashOf = (school: School, owner: Person) => `kiosk-${school.id}-${owner.hash}`;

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
