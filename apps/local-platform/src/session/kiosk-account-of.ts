import { clock } from '../clock.ts';
import { displayNameOf } from '../people/person-view.ts';
import type { Person, School } from '../school.ts';

/** Each staff member has their own kiosk account, so that their PIN unlocks only their devices. */
export function kioskAccountOf(school: School, owner: Person): Person {
  const hash = `kiosk-${school.id}-${owner.hash}`;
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
  };
  school.people.set(hash, kiosk);
  return kiosk;
}
