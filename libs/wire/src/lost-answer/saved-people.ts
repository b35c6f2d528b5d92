import { firstValueFrom, toArray } from 'rxjs';
import type { PeopleManager } from '#generated/services/people_manager';
import { finders } from './search.ts';

export const savedPeople = finders<typeof PeopleManager>({
  /** Addresses and ID numbers are unique, so there is only one such person. */
  async createPeople({ people }, { use, client }) {
    const [{ identity } = {}, ...others] = people;
    const key = (identity?.emailAddress || identity?.studentId)?.toLowerCase();
    if (!identity || !key || others.length) return undefined;
    const { PeopleCollection } = await import('#generated/services/people_collection');
    const search = use(PeopleCollection).searchPeopleCollection({ filter: key });
    const saved = (await firstValueFrom(search.pipe(toArray()))).find(
      ({ person }) =>
        person?.firstName === identity.firstName &&
        person.lastName === identity.lastName &&
        [person.email, person.studentId].some(one => one.toLowerCase() === key),
    )?.person;
    return saved && { people: (await client.readPeople({ hash: [saved.personHash] })).people };
  },
});
