import { Service, computed, inject, resource, signal } from '@angular/core';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { isDeepEqual } from '#domain/equal/is-deep-equal.ts';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import { MyClassListMembersService } from '../state/my-class-list-members-service.ts';
import { MyClassPreferencesService } from '../state/my-class-preferences-service.ts';
import { isFlexList } from '../state/my-class-preferences.ts';
import type { MyClassAction, PastAssignment } from '../state/my-class-types.ts';
import { toStudentHistory } from '../state/student-history.ts';
import { ClassTypeCountsService } from './class-type-counts-service.ts';
import { toTypeGroups, withMostUsed } from './my-class-actions.ts';

/** The actions that can be assigned, and those that were assigned since the page was opened. */
@Service({ autoProvided: false })
export class MyClassActionsService {
  private readonly counts = inject(ClassTypeCountsService);
  private readonly members = inject(MyClassListMembersService);
  private readonly preferences = inject(MyClassPreferencesService);
  private readonly sorla = inject(SorlaFacade);

  readonly types = resource({ loader: () => this.counts.fetchAll() });

  /** The chosen lists, except those that turned out to be deleted or made private. */
  readonly lists = computed(
    () =>
      this.preferences
        .value()
        .listFilter.filter(list => !this.members.goneLists().some(one => isDeepEqual(one, list))),
    { equal: isDeepEqual },
  );
  /**
   * The user list from which students are picked. Only the first list counts. Homerooms and
   * activities have no such ID.
   */
  readonly listId = computed(() => {
    const first = this.lists()[0];
    return first && /^(all|myLists)/.test(first.category.value) ? first.value : undefined;
  });
  private readonly listCounts = resource({
    params: () => this.listId(),
    loader: ({ params }) => this.counts.fetchMostUsedByList(params),
  });

  /** Whether a single activity is chosen as the only list. */
  readonly includeFlexTimeCheckin = computed(
    () => this.lists().length === 1 && isFlexList(this.lists()[0]!),
  );

  private readonly typeGroups = computed(() =>
    this.types.hasValue()
      ? toTypeGroups(this.types.value(), {
          includeDirectMessage: this.sorla.getModuleEnabled(ModuleToggleKey.DM_ENABLED),
          includeFlexTime: this.sorla.getModuleEnabled(ModuleToggleKey.FLEX_TIME_ENABLED),
          includeFlexTimeCheckin: this.includeFlexTimeCheckin(),
        })
      : [],
  );
  /** The most used actions first, then those of each kind. */
  readonly actionGroups = computed(() =>
    withMostUsed(
      this.typeGroups(),
      this.listCounts.hasValue() ? this.listCounts.value() : undefined,
    ),
  );

  private readonly pastAssignments = signal<ReadonlyMap<string, readonly PastAssignment[]>>(
    new Map(),
  );
  /** The assignments since the page was opened, by person hash. */
  readonly histories = computed(
    () =>
      new Map([...this.pastAssignments()].map(([hash, past]) => [hash, toStudentHistory(past)])),
  );

  /** Loads the actions again, past their cache. If that fails, the present ones stay. */
  async refreshTypes(): Promise<void> {
    await this.counts.fetchAll({ revalidate: true });
    this.types.reload();
  }

  saveAssignment(personHashes: readonly string[], action: MyClassAction): void {
    const record = { ...action, assignedAt: new Date() };
    this.pastAssignments.update(past => {
      const next = new Map(past);
      for (const hash of personHashes) next.set(hash, [...(past.get(hash) ?? []), record]);
      return next;
    });
  }
}
