import { type Member, mayWork, membershipsOf } from '../region.ts';
import type { School } from '../school.ts';
import { personChanged, storePerson } from './people-events.ts';

// Super administrators can work in every school, but belong to one. In the others they get a
// visitor's record, which follows their own: whoever is archived, inactive or no super administrator
// any more at home can't work anywhere else either.

function followHome(visited: School, { school, person }: Member): void {
  storePerson(visited, {
    ...person,
    visitorFrom: school.hash,
    isArchived: person.isArchived || person.role !== 'SUPERADMIN',
    // Those at home mean nothing here, and would hide everybody from the visitor's kiosk.
    parentGroup: visited.people.get(person.hash)?.parentGroup ?? [],
  });
}

/** Gives super administrators a record in a school to which they have never belonged. */
export function admitVisitor(school: School, personHash: string): void {
  const home = membershipsOf(school.region, personHash).find(
    ({ person }) => person.role === 'SUPERADMIN' && !person.visitorFrom && mayWork(person),
  );
  const record = school.people.get(personHash);
  if (home && (!record || record.visitorFrom)) followHome(school, home);
}

personChanged.on((home, person) => {
  for (const school of home.region.schools) {
    if (school.people.get(person.hash)?.visitorFrom === home.hash)
      followHome(school, { school: home, person });
  }
});

/** Lets super administrators whose own school was deleted belong to one that they have visited. */
export function moveVisitorsFrom(deleted: School): void {
  const homes = new Map<string, string>();
  for (const { hash: schoolHash, people } of deleted.region.schools) {
    for (const person of people.values()) {
      const { visitorFrom, ...own } = person;
      if (visitorFrom !== deleted.hash) continue;
      const home = homes.get(person.hash);
      people.set(person.hash, home ? { ...own, visitorFrom: home } : own);
      if (!home) homes.set(person.hash, schoolHash);
    }
  }
}
