export { injectShowStudentId } from './inject-show-student-id.ts';
export { PEOPLE_CHANGED } from './people-changed.ts';
export { PeopleFacade } from './people-facade.ts';
export type { PersonRow } from './person-row.ts';
export {
  NO_PEOPLE_FILTERS,
  type PeopleFilterState,
  PsCollectionSearchImplService,
} from './ps-collection-search-impl-service.ts';
