export {
  NO_PEOPLE_FILTERS,
  type PeopleFilterState,
  PsCollectionSearchImplService,
} from './ps-collection-search-impl-service.ts';
export type { PersonRow } from './person-row.ts';
