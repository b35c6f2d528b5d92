import { Service } from '@angular/core';
import type { PersonSearchFields } from '#generated/people_collection';
import { PeopleCollection } from '#generated/services/people_collection';
import type { Sort } from '#ui/sort/sl-sort-header-component.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { saveExport } from '#wire/export/save-export.ts';
import type { PlainMessage } from '#domain/type/plain-message.ts';
import type { PersonRow } from './person-row.ts';

/** The criteria of a search for people. An empty list sets no condition. */
export interface PeopleFilterState {
  readonly keywords: string;
  readonly grades: readonly string[];
  /** Role types. */
  readonly roles: readonly string[];
  /** The ids of user lists. */
  readonly lists: readonly string[];
  readonly groups: readonly string[];
  /** The hashes of schools in a district. */
  readonly schools: readonly string[];
  readonly fileUploadedPeople: readonly PlainMessage<PersonSearchFields>[];
  /**
   * Limits the search to people who have registered, or to those who haven't. Undefined means both.
   */
  readonly registered?: boolean;
}

export const NO_PEOPLE_FILTERS: PeopleFilterState = {
  keywords: '',
  grades: [],
  roles: [],
  lists: [],
  groups: [],
  schools: [],
  fileUploadedPeople: [],
};

interface Page {
  readonly limit: number;
  readonly offset: number;
}

/** Searches people for tables and the people selector. The server filters, sorts and pages. */
@Service()
export class PsCollectionSearchImplService {
  private readonly peopleCollection = grpcClient(PeopleCollection);

  /** "text" searches by the keywords, "file" by the rows of an uploaded list. */
  async collectionSearch(
    kind: 'text' | 'file',
    filterState: PeopleFilterState,
    includeArchived = false,
  ): Promise<PersonRow[]> {
    if (kind === 'text') {
      const request = { ...toRequest(filterState), includeArchived };
      const { people, totalSize } = await this.peopleCollection.getPeopleForSelector(request);
      if (people.length >= totalSize) return people;
      // Without a limit, the backend may return only the first page.
      const all = { ...request, limit: totalSize };
      return (await this.peopleCollection.getPeopleForSelector(all)).people;
    }
    const { fileUploadedPeople, grades, roles, groups, lists } = filterState;
    const { people } = await this.peopleCollection.getPeopleFromFile({
      person: [...fileUploadedPeople],
      grades: [...grades],
      roles: [...roles],
      groups: [...groups],
      userLists: [...lists],
    });
    return people.filter(({ archived }) => includeArchived || !archived);
  }

  async fetchPeopleAsStreamItem(
    { limit, offset, ...filterState }: PeopleFilterState & Page,
    sort?: Sort,
  ): Promise<{ data: PersonRow[]; totalSize: number }> {
    const { people, totalSize } = await this.peopleCollection.getPeopleForSelector({
      ...toRequest(filterState, sort),
      limit,
      offset,
    });
    return { data: people, totalSize };
  }

  /** Resolves when the file is saved. */
  exportPeople(filterState: PeopleFilterState, sort?: Sort): Promise<void> {
    return saveExport(this.peopleCollection.exportPeopleForSelector(toRequest(filterState, sort)));
  }
}

function toRequest(filterState: PeopleFilterState, sort?: Sort) {
  const { keywords, grades, roles, lists, groups, schools, registered } = filterState;
  return {
    keywords,
    grades: [...grades],
    roles: [...roles],
    lists: lists.map(Number),
    groups: [...groups],
    schools: [...schools],
    ...(registered !== undefined && { registered: { value: registered } }),
    ...(sort && { orderBy: { field: sort.active, direction: sort.direction } }),
  };
}
