/*
 * Loads the passes and pass types for the dashboard and derives from them what the screen shows.
 * The `show_mine` filter is part of the request, while state, people and type are filtered locally
 * on the loaded list. Data flows from `loading` through `loaded`, `allPasses` and
 * `passesOfAllTypes` to `passes` and `tiles`, each a signal derived from the one before. The list
 * is fetched again by the auto refresh, by `HALL_PASSES_CHANGED` and by a change of `show_mine`.
 */
import { Service, computed, inject, resource, signal } from '@angular/core';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { createAutoRefresh } from '#app/shared/auto-refresh/create-auto-refresh.ts';
import { HallPassStatus } from '#domain/hall-pass/hall-pass-status.ts';
import { Permission } from '#domain/role/permission.ts';
import type { HallPassType, HallPassWithType } from '#generated/hall_pass';
import { lastLoaded } from '#ui/last-loaded/last-loaded.ts';
import { compareTexts } from '#ui/sort/compare-texts.ts';
import type { Sort } from '#ui/sort/sl-sort-header-component.ts';
import { refreshOn } from '#ui/stream-manager/refresh-on.ts';
import { SECOND } from '#ui/time/inject-now.ts';
import { HallPassService } from '../hall-pass-service.ts';
import { settleEndedPasses } from '../failed-pass-change.ts';
import { HALL_PASSES_CHANGED } from '../hall-passes-changed.ts';
import { injectPassTime } from '../inject-pass-time.ts';
import type { HallPassDashboardItem } from '../pass-status.ts';
import { trackPassStates } from '../track-pass-states.ts';

const AUTO_REFRESH_POLL_RATE = 15 * SECOND;

export interface HpmDashboardFilters {
  /** An empty list shows every state except "denied". */
  readonly pass_status: readonly HallPassStatus[];
  readonly show_mine: boolean;
  /** The IDs of pass types. */
  readonly pass_id: readonly number[];
  /** The hashes of students, and of staff who issued passes. */
  readonly people: readonly string[];
}

interface Loaded {
  readonly passes: readonly HallPassWithType[];
  readonly types: readonly HallPassType[];
}

type Comparer = (a: HallPassDashboardItem, b: HallPassDashboardItem) => number;
/**
 * Builds a comparer for one of the two times. A pass without that time counts as 0, so it comes
 * first in ascending order.
 */
const byTime =
  (key: 'start' | 'end'): Comparer =>
  (a, b) =>
    Number(a.status[key] ?? 0) - Number(b.status[key] ?? 0);

/**
 * The keys are the values that `sort().active` may have. `passes` looks the comparer up without a
 * check, so a new sortable column needs an entry here.
 */
const COMPARERS: Readonly<Record<string, Comparer>> = {
  // Passes with the same state are sorted by their due time.
  status: ({ status: a }, { status: b }) =>
    a.priority - b.priority || Number(a.expire) - Number(b.expire),
  name: (a, b) =>
    compareTexts(a.recipientPersonView.displayName, b.recipientPersonView.displayName),
  start: byTime('start'),
  end: byTime('end'),
};

/** The data and filters of the dashboard. They are kept while it is open. */
@Service({ autoProvided: false })
export class HpmDashboardService {
  private readonly hallPasses = inject(HallPassService);
  private readonly permissions = inject(PermissionsService);

  readonly isAdmin = computed(() =>
    this.permissions.hasPermission(Permission.HALL_PASS_TYPE_MANAGE),
  );
  /**
   * Read once, when the service is created: someone who can't manage pass types starts with
   * `show_mine` on. `isAdmin` must stay above this field, because field initializers run in order.
   */
  private readonly initialFilters: HpmDashboardFilters = {
    pass_status: [],
    show_mine: !this.isAdmin(),
    pass_id: [],
    people: [],
  };
  readonly filters = signal(this.initialFilters);
  /**
   * Comparing as JSON works because `setFilter` keeps the order of the keys. The three lists start
   * empty, so a single entry in one of them already counts as filtered.
   */
  readonly isFiltered = computed(
    () => JSON.stringify(this.filters()) !== JSON.stringify(this.initialFilters),
  );
  /**
   * While this is undefined, `passes` sorts by state, ascending.
   */
  readonly sort = signal<Sort | undefined>(undefined);

  /**
   * Only `show_mine` is a parameter, so changing another filter doesn't cause a request.
   */
  readonly loading = resource({
    params: computed(() => this.filters().show_mine),
    loader: async ({ params: show_mine }): Promise<Loaded> => {
      // Both lists are fetched together and arrive as one value, so passes are not shown with
      // types from a different load. If one call fails, the whole load fails.
      const [passes, types] = await Promise.all([
        this.hallPasses.listPasses({ show_mine }),
        this.hallPasses.getHallPassTypes(),
      ]);
      return { passes, types };
    },
  });

  /** The last answer stays while the next one loads or if that fails. */
  private readonly loaded = lastLoaded(this.loading);
  readonly hasLoaded = computed(() => !!this.loaded());

  readonly autoRefresh = createAutoRefresh({
    storageKey: 'hall-pass-dashboard-auto-refresh',
    refresh: () => this.loading.reload(),
    isOnAtFirst: true,
    period: AUTO_REFRESH_POLL_RATE,
  });

  /**
   * Holds every loaded pass before the local filters, and is empty until the first answer.
   */
  private readonly allPasses = trackPassStates(
    computed(() => this.loaded()?.passes ?? []),
    injectPassTime(),
  );

  /** The tiles count these passes, so that selecting a tile doesn't change the other counts. */
  private readonly passesOfAllTypes = computed(() => {
    const { pass_status, people } = this.filters();
    const isShown = (state: HallPassStatus) =>
      pass_status.length ? pass_status.includes(state) : state !== HallPassStatus.DENIED;
    // A person matches as the recipient or as the author. A pass without an author is compared as
    // an empty hash.
    return this.allPasses().filter(
      ({ status, recipientPersonView, authorPersonView }) =>
        isShown(status.state) &&
        (!people.length ||
          people.includes(recipientPersonView.personHash) ||
          people.includes(authorPersonView?.personHash ?? '')),
    );
  });

  /**
   * `filter` returns a new array, so sorting in place doesn't touch the list that the tiles count.
   * A direction other than 'asc' reverses the order through `sign`, including the due time within
   * a state.
   */
  readonly passes = computed(() => {
    const { pass_id } = this.filters();
    const { active, direction } = this.sort() ?? { active: 'status', direction: 'asc' };
    const sign = direction === 'asc' ? 1 : -1;
    return this.passesOfAllTypes()
      .filter(({ typeId }) => !pass_id.length || pass_id.includes(typeId))
      .sort((a, b) => sign * COMPARERS[active]!(a, b));
  });

  /**
   * Before the first load this is an empty map, since `new Map(undefined)` has no entries.
   */
  readonly types = computed(() => new Map(this.loaded()?.types.map(type => [type.id, type])));

  /** An inactive type has a tile only while it has passes or is selected as a filter. */
  readonly tiles = computed(() =>
    [...this.types().values()]
      .sort((a, b) => a.priority - b.priority)
      .map(type => ({
        type,
        count: this.passesOfAllTypes().filter(({ typeId }) => typeId === type.id).length,
        isChosen: this.filters().pass_id.includes(type.id),
      }))
      .filter(({ type, count, isChosen }) => type.active || count || isChosen),
  );

  constructor() {
    refreshOn(HALL_PASSES_CHANGED, this.loading);
    // Takes the passes before the local filters. With the filtered list, a pass hidden by a state
    // or person filter would be taken for one that has ended.
    settleEndedPasses(this.allPasses);
  }

  /**
   * Merges the change into the current filters. A list in the change replaces the old list and
   * isn't added to it.
   */
  setFilter(change: Partial<HpmDashboardFilters>): void {
    this.filters.update(filters => ({ ...filters, ...change }));
  }

  /**
   * With [3, 5] selected, toggling 3 leaves [5], and toggling 7 gives [3, 5, 7]. A new array is
   * made each time, as the filters are readonly.
   */
  toggleType(id: number): void {
    const { pass_id } = this.filters();
    this.setFilter({
      pass_id: pass_id.includes(id) ? pass_id.filter(other => other !== id) : [...pass_id, id],
    });
  }

  /**
   * Goes back to the filters from the start, so `show_mine` returns to its default for this user.
   * If that changes its value, the passes are loaded again.
   */
  clearFilters(): void {
    this.filters.set(this.initialFilters);
  }
}
