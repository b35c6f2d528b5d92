import { Service, computed, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import type { Sort } from '#ui/sort/sl-sort-header-component.ts';
import { sortRows } from '#ui/sort/sort-rows.ts';
import type { PeopleSelectorForm, ScanSource } from '../people-selector-form.ts';
import type { PeopleSelectorPageData } from '../people-selector-page-data.ts';
import type { PeopleSelectorPerson } from '../people-selector-person.ts';
import { injectCollectionSearch } from './inject-collection-search.ts';
import {
  NO_FILTERS,
  type PeopleSelectorFilterState,
  asksForAnything,
  narrowList,
} from './people-selector-filters.ts';
import { PeopleSelectorResults } from './people-selector-results.ts';
import { PeopleSelectorSelection } from './people-selector-selection.ts';

type People = readonly PeopleSelectorPerson[];

/** The order of a list until the user sorts it. A search has an order of its own. */
const BY_NAME: Sort = { active: 'displayName', direction: 'asc' };

/**
 * The state of the open form: its page, the people found and the people chosen. Each opening has
 * its own instance.
 */
@Service({ autoProvided: false })
export class OpenForm {
  private readonly route = inject(ActivatedRoute).snapshot;
  private readonly collectionSearch = injectCollectionSearch();

  readonly pageData = this.route.data['pageData'] as PeopleSelectorPageData;
  private readonly config = (this.route.data['form'] as PeopleSelectorForm)({
    data: this.pageData.data ?? {},
    title: this.pageData.title,
    collectionSearch: this.collectionSearch,
  });

  readonly title = this.pageData.title ?? this.config.title ?? '';
  readonly pages = Object.entries(this.config.pages)
    .filter(([path]) => !this.pageData.pagesBlacklist?.includes(path))
    .map(([path, page]) => ({ ...page, path }));
  private readonly page = signal(this.findFirstPage());
  readonly activePage = this.page.asReadonly();
  readonly isList = computed(() => this.page().type === 'list');
  readonly isReadOnly = computed(() => !!this.pageData.isReadOnly || !!this.page().isReadOnly);

  readonly filters = signal(NO_FILTERS);
  readonly sort = signal<Sort | undefined>(
    this.pageData.defaultSort && {
      active: this.pageData.defaultSort.column,
      direction: this.pageData.defaultSort.direction,
    },
  );
  readonly searchResults = new PeopleSelectorResults();
  readonly selection = new PeopleSelectorSelection(() => this.page().maxSelection);

  readonly found = computed(() => {
    const people = this.searchResults.people();
    return this.isList() ? narrowList(people, this.filters()) : people;
  });
  readonly sorted = computed(() =>
    sortRows(this.found(), this.sort() ?? (this.isList() ? BY_NAME : undefined)),
  );

  private readonly preSelected: ReadonlySet<string>;
  readonly hasNewSelection = computed(() =>
    this.selection.people().some(({ personHash }) => !this.preSelected.has(personHash)),
  );

  constructor() {
    const data: { preSelection?: readonly PeopleSelectorPerson[] } = this.pageData.data ?? {};
    this.selection.select(data.preSelection ?? []);
    this.preSelected = new Set(data.preSelection?.map(({ personHash }) => personHash));
    this.refresh();
  }

  /** Changes the page and clears the selection, which was meant for another action. */
  changeActivePage(page: (typeof this.pages)[number]): void {
    if (page === this.page()) return;
    this.page.set(page);
    this.selection.clear();
    this.searchResults.reset();
    this.filters.set(NO_FILTERS);
    this.refresh();
  }

  /** Applies the filters. A list is filtered at once, while other pages search again. */
  applyFilters(change: Partial<PeopleSelectorFilterState>): void {
    this.filters.update(filters => ({ ...filters, ...change }));
    if (!this.isList()) this.refresh();
  }

  /**
   * Reloads the results. Without a search text or a filter, only a list has results, so that a
   * search doesn't load the whole school.
   */
  refresh(): void {
    if (this.isList() || asksForAnything(this.filters())) void this.search();
    else this.searchResults.reset();
  }

  /**
   * Sorting thousands of people takes time, so it runs here and not while their rows are rendered.
   */
  sortBy(sort: Sort | undefined): void {
    this.sort.set(sort);
    this.sorted();
  }

  async search(): Promise<void> {
    const { searchFn = this.collectionSearch } = this.page();
    const filters = this.isList() ? NO_FILTERS : this.filters();
    const kind = filters.fileUploadedPeople.length ? 'file' : 'text';
    await this.searchResults.load(() => searchFn(kind, filters));
    this.sorted();
  }

  /**
   * Returns the people with exactly this ID. The search also finds longer IDs that begin with it.
   */
  async findByStudentId(id: string, source: ScanSource): Promise<People | undefined> {
    const { searchFn = this.collectionSearch, scansBeyondList, findByStudentId } = this.page();
    if (findByStudentId) return findByStudentId(id, source);
    const holders = (people: People) => people.filter(({ studentId }) => studentId === id);
    if (!this.isList()) return holders(await searchFn('text', { ...this.filters(), keywords: id }));

    // After one failed reload, all later scans would fail as well.
    if (this.searchResults.status() === 'failed') await this.search();
    const listed = holders(await this.searchResults.settled());
    if (listed.length || !scansBeyondList) return listed;
    return holders(await this.collectionSearch('text', { ...NO_FILTERS, keywords: id }));
  }

  private findFirstPage() {
    const enabled = this.pages.filter(({ isDisabled }) => !isDisabled);
    return enabled.find(({ path }) => path === this.route.params['page']) ?? enabled[0]!;
  }
}
