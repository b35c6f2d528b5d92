import { Service, computed, inject, resource, signal } from '@angular/core';
import { StatCategories } from '#domain/people-info/stat-categories.ts';
import { ExportPeopleRequest_FilterRegistered } from '#generated/people';
import { SorlaPeopleManager } from '#generated/services/sorla_people_manager';
import { lastLoaded } from '#ui/last-loaded/last-loaded.ts';
import { refreshOn } from '#ui/stream-manager/refresh-on.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { saveExport } from '#wire/export/save-export.ts';
import { UserStorage } from '#app/core/storage/user-storage.ts';
import { PEOPLE_CHANGED } from '#app/shared/people-data/people-changed.ts';
import {
  type StatFilterEntry,
  toExportFilter,
  toListFilter,
  toSlices,
  toStatFilterEntry,
  toggleFilter,
  totalLast,
} from './stat-filter.ts';

interface Figures {
  readonly primary: readonly StatFilterEntry[];
  readonly roles: readonly StatFilterEntry[];
  readonly unregisteredCount: number;
}

const CACHE_KEY = 'people-info';

/**
 * How many places to reserve for the statistics while they load for the first time. Later, the
 * stored numbers of the last load are used.
 */
const FIRST_COUNTS = { primary_count: 2, secondary_count: 6 };

/** The statistics of the admin people page, and the list that they filter. */
@Service({ autoProvided: false })
export class AdminPeopleService {
  private readonly storage = inject(UserStorage);
  /**
   * The client whose calls stream the list. The backend limits a school manager to their own
   * school.
   */
  readonly client = grpcClient(SorlaPeopleManager);

  readonly selectedGroup = signal<string | null>(null);
  readonly info = resource({
    params: () => this.selectedGroup() ?? '',
    loader: ({ params }) => this.fetchInfo(params),
  });
  /** The figures of the previous school stay until the new ones have loaded. */
  readonly figures = lastLoaded(this.info);
  readonly primaryStatFilters = computed(() => this.figures()?.primary ?? []);
  readonly secondaryStatFilters = computed(() => this.figures()?.roles ?? []);
  readonly cachedCounts = resource({
    loader: async () =>
      ((await this.storage.getItem(CACHE_KEY)) as typeof FIRST_COUNTS | null) ?? FIRST_COUNTS,
    defaultValue: FIRST_COUNTS,
  }).value;

  readonly searchText = signal('');
  /**
   * The selected statistics. They are stored by title, so that they survive new figures. Initially,
   * those who have registered.
   */
  private readonly activeTitles = signal<readonly string[]>([StatCategories.REGISTERED]);
  readonly active = computed(() =>
    [...this.primaryStatFilters(), ...this.secondaryStatFilters()].filter(({ title }) =>
      this.activeTitles().includes(title),
    ),
  );
  /** Whether the list leaves out some of those who have not registered. */
  readonly hidesInvites = computed(
    () =>
      !!(this.searchText() || this.selectedGroup()) ||
      this.secondaryStatFilters().some(entry => this.active().includes(entry)),
  );
  readonly streamFilter = computed(() =>
    toListFilter(this.active(), this.searchText(), this.selectedGroup()),
  );
  readonly slices = computed(() => toSlices(this.secondaryStatFilters(), this.active()));

  constructor() {
    refreshOn(PEOPLE_CHANGED, this.info);
  }

  toggleFilter(entry: StatFilterEntry): void {
    this.activeTitles.set(toggleFilter(this.active(), entry).map(({ title }) => title));
  }

  clearFilters(): void {
    this.activeTitles.set([]);
  }

  /** Returns how many people would receive another invitation now, whichever school is selected. */
  async countInvites(): Promise<number> {
    return (await this.client.getInfo({})).unregisteredCount;
  }

  exportPeople(): Promise<void> {
    const { registered, roleTypes } = toExportFilter(this.active());
    const { EVERYONE, REGISTERED, NOT_REGISTERED } = ExportPeopleRequest_FilterRegistered;
    const wanted = registered ? REGISTERED : NOT_REGISTERED;
    return saveExport(
      this.client.exportPeople({
        registered: registered === undefined ? EVERYONE : wanted,
        roleTypeFilter: roleTypes,
      }),
    );
  }

  private async fetchInfo(parentGroupHash: string): Promise<Figures> {
    const info = await this.client.getInfo({ parentGroupHash });
    const primary = info.primaryStatFilter.map(stat => toStatFilterEntry(stat, true));
    const roles = totalLast(
      info.secondaryStatFilter.map(stat => toStatFilterEntry(stat, false)),
    ).filter(({ title }) => title !== StatCategories.SADMIN);
    void this.storage.setItem(CACHE_KEY, {
      primary_count: primary.length,
      secondary_count: roles.length,
    });
    return { primary, roles, unregisteredCount: info.unregisteredCount };
  }
}
