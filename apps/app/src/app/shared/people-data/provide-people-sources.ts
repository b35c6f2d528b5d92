/*
 * Connects three tokens of the UI library to the app's people, account and user list services.
 * Each factory returns a thin adapter at once, and the adapter waits for the real service when one
 * of its functions is called. The services are named only inside dynamic imports, because a static
 * import of one would put its code into the bundle that registers these providers.
 */
import { type Provider } from '@angular/core';
import { injectWhenNeeded } from '#platform/load/inject-when-needed.ts';
import { AccountChecks } from '#ui/source/account-checks.ts';
import { PeopleSearch } from '#ui/source/people-search.ts';
import { USER_LISTS, type UserLists } from '#ui/source/user-lists.ts';

const loadPeople = () => import('./people-facade.ts').then(m => m.PeopleFacade);
const loadLists = () =>
  import('#app/shared/user-list-data/user-list-service.ts').then(m => m.UserListService);
const load = () => import('./people-source-service.ts').then(m => m.PeopleSourceService);

/** The people data that components of the UI library use. Its code loads with the first use. */
export const providePeopleSources = (): Provider[] => [
  {
    provide: PeopleSearch,
    useFactory: (): PeopleSearch => {
      // Called in the factory, which runs in an injection context. The functions below run later,
      // outside of one, so they can only use the getter that was made here.
      const people = injectWhenNeeded(loadPeople);
      return {
        searchPeople: async text => (await people()).searchPeople(text),
        getPeopleDetails: async hashes => (await people()).getPeople(hashes),
      };
    },
  },
  {
    provide: AccountChecks,
    useFactory: (): AccountChecks => {
      const source = injectWhenNeeded(load);
      return {
        isEmailUnique: async email => (await source()).isEmailUnique(email),
        isPinUnique: async pin => (await source()).isPinUnique(pin),
      };
    },
  },
  {
    provide: USER_LISTS,
    useFactory: (): UserLists => {
      const lists = injectWhenNeeded(loadLists);
      return async options => (await lists()).fetchAllMinimal(options);
    },
  },
];
