import { Permission } from '#domain/role/permission.ts';
import { clock } from '../clock.ts';
import { membershipListChanged } from '../membership-list/membership-lists.ts';
import { personChanged, storePerson } from '../people/people-events.ts';
import { displayNameOf } from '../people/person-view.ts';
import { servesAllSchools } from '../people/visible-people.ts';
import { hasPermission } from '../roles/permissions-of.ts';
import { type Person, type School, schoolData } from '../school.ts';

const kioskHashOf = (school: School, owner: Person) => `kiosk-${school.id}-${owner.hash}`;

/** Who has set up each kiosk, by the kiosk's hash. */
const kioskOwners = schoolData(() => new Map<string, string>());

/** A list can make people managers of hall passes who aren't on the staff. */
export const maySetUpKiosk = (school: School, person: Person): boolean =>
  !person.isArchived && hasPermission(school, person, Permission.HALL_PASS_MANAGE);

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
  kioskOwners(school).set(hash, owner.hash);
  return kiosk;
}

/** Returns who has set up a kiosk. Other people, and kiosks without an owner, are returned. */
export const ownerOfKiosk = (school: School, hash: string): string =>
  kioskOwners(school).get(hash) ?? hash;

/**
 * Otherwise the kiosk of somebody who has left could still check students in, and that of somebody
 * else would go on serving their former schools.
 */
function followOwner(school: School, ownerHash: string): void {
  const owner = school.people.get(ownerHash);
  const kiosk = owner && school.people.get(kioskHashOf(school, owner));
  if (!kiosk || kiosk.isArchived) return;
  if (maySetUpKiosk(school, owner)) kioskAccountOf(school, owner);
  else storePerson(school, { ...kiosk, isArchived: true });
}

personChanged.on((school, { hash }) => followOwner(school, hash));
membershipListChanged.on(school => {
  for (const owner of kioskOwners(school).values()) followOwner(school, owner);
});
