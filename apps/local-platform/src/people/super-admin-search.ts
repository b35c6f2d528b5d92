import { plain } from '#domain/name-search/plain.ts';
import { Permission } from '#domain/role/permission.ts';
import type { StreamFilter } from '#generated/list_stream';
import { SorlaPeopleManager } from '#generated/services/sorla_people_manager';
import type { ListSource } from '../lists/list-source.ts';
import { liveViews } from '../lists/live-list.ts';
import { platformService } from '../platform-service.ts';
import type { Person } from '../school.ts';
import { isFoundBy } from './find-people.ts';
import { searchItem } from './search-item.ts';
import { homeOf, schoolsInOrder } from './school-of-person.ts';

interface Found {
  readonly person: Person;
  readonly sorlaHash: string;
}

function queryOf(filter: StreamFilter | undefined): string {
  const { values } = filter?.keyValues['query'] ?? {};
  return values?.case === 'stringValue' ? plain(values.value) : '';
}

const superAdmins = [Permission.SUPERADMIN] as const;
const access = { superAdminSearchPeople: superAdmins, superAdminSearchPeopleControl: superAdmins };

export const superAdminSearch = platformService(SorlaPeopleManager, access, school => {
  const source: ListSource<Found> = {
    /**
     * Contains each person once, with the Sorla in which the super administrator would change them.
     */
    find(_caller, filter) {
      const query = queryOf(filter);
      const schools = query ? schoolsInOrder(school) : [];
      return schools.flatMap(one =>
        [...one.people.values()]
          .filter(person => isFoundBy(person, query) && homeOf(school, person.hash) === one)
          .map(person => ({ person, sorlaHash: one.hash })),
      );
    },
    idOf: ({ person }) => person.hash,
    rules: { query: () => true },
  };
  const { stream, control } = liveViews(school, source, () => ({ person, sorlaHash }) => {
    const home = school.region.schools.find(({ hash }) => hash === sorlaHash)!;
    return searchItem(home, person);
  });
  return { superAdminSearchPeople: stream, superAdminSearchPeopleControl: control };
});
