import { plain } from '#domain/name-search/plain.ts';
import { Permission } from '#domain/role/permission.ts';
import { roleFromType } from '#domain/role-catalogue/role-from-type.ts';
import { ExportPeopleRequest_FilterRegistered } from '#generated/people';
import { SorlaPeopleManager } from '#generated/services/sorla_people_manager';
import { callerOf } from '../caller.ts';
import { exportFile } from '../lists/export-file.ts';
import { liveList } from '../lists/live-list.ts';
import { platformService } from '../platform-service.ts';
import type { Person } from '../school.ts';
import { isFoundBy } from './find-people.ts';
import { peopleInfo } from './people-info.ts';
import { searchItem } from './search-item.ts';
import { visiblePeople } from './visible-people.ts';

const managers = [Permission.SORLA_PEOPLE_MANAGE] as const;
const access = {
  getInfo: managers,
  exportPeople: managers,
  searchPeople: managers,
  searchPeopleControl: managers,
} as const;

const HEADS = ['First name', 'Last name', 'Role', 'Grade', 'ID number', 'Email', 'Registered'];

export const sorlaPeopleManager = platformService(SorlaPeopleManager, access, school => {
  const toItem = (person: Person) => ({
    ...searchItem(school, person),
    searchData: {
      registered: person.isRegistered,
      roleType: person.role,
      archived: person.isArchived,
      parentGroupHashes: person.parentGroup ?? [],
    },
  });
  type Item = ReturnType<typeof toItem>;

  const items = new WeakMap<Person, Item>();
  function itemOf(person: Person): Item {
    const item = items.get(person) ?? toItem(person);
    items.set(person, item);
    return item;
  }

  const list = liveList(school, {
    find: (caller: Person) => visiblePeople(school, caller).map(itemOf),
    idOf: ({ personHash }: Item) => personHash,
    rules: {
      query: ({ personHash }: Item, text: unknown) =>
        isFoundBy(school.people.get(personHash)!, plain(String(text))),
    },
  });

  return {
    searchPeople: list.stream,
    searchPeopleControl: list.control,

    getInfo({ parentGroupHash }, context) {
      const people = visiblePeople(school, callerOf(context)).filter(
        ({ isArchived, parentGroup }) =>
          !isArchived && (!parentGroupHash || parentGroup?.includes(parentGroupHash)),
      );
      return peopleInfo(school, people);
    },

    exportPeople({ registered, roleTypeFilter, gradeFilter }, context) {
      const { EVERYONE, REGISTERED } = ExportPeopleRequest_FilterRegistered;
      const people = visiblePeople(school, callerOf(context)).filter(
        ({ isArchived, isRegistered, role, grade }) =>
          !isArchived &&
          (registered === EVERYONE || isRegistered === (registered === REGISTERED)) &&
          (!roleTypeFilter.length || roleTypeFilter.includes(role)) &&
          (!gradeFilter.length || gradeFilter.includes(grade)),
      );
      const rows = people.map(one => [
        one.firstName,
        one.lastName,
        roleFromType(one.role).name,
        one.grade,
        one.studentId,
        one.email,
        one.isRegistered ? 'Yes' : 'No',
      ]);
      return exportFile('people.csv', [HEADS, ...rows]);
    },
  };
});
