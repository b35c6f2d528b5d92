import { Service, computed, inject, linkedSignal, resource, signal } from '@angular/core';
import { isDeepEqual } from '#domain/equal';
import { HallPassStatus } from '#domain/hall-pass';
import { matchesName } from '#domain/name-search';
import { MediaService } from '#ui/media';
import { MyClassActionsService } from '../actions/my-class-actions-service.ts';
import { MyClassHallPassService } from './my-class-hall-pass-service.ts';
import { MyClassListMembersService } from './my-class-list-members-service.ts';
import { MyClassPreferencesService } from './my-class-preferences-service.ts';
import {
  type MyClassAction,
  type MyClassActionKey,
  type MyClassFormState,
  type MyClassSortColumn,
  type MyClassStudent,
  isSameAction,
} from './my-class-types.ts';
import { studentSort } from './student-sort.ts';

const OUT_OF_CLASS: readonly unknown[] = [
  HallPassStatus.PENDING_APPROVAL,
  HallPassStatus.ACTIVE,
  HallPassStatus.OVERDUE,
];

/** The students on the page and what the teacher has chosen. One instance per visit. */
@Service({ autoProvided: false })
export class MyClassStore {
  private readonly actions = inject(MyClassActionsService);
  private readonly members = inject(MyClassListMembersService);
  private readonly passes = inject(MyClassHallPassService);
  private readonly stored = inject(MyClassPreferencesService);

  /** Change them with `setPreferences`, which also stores them. */
  readonly preferences = this.stored.value;
  readonly setPreferences = this.stored.save.bind(this.stored);
  readonly searchText = signal('');
  readonly sortDirection = signal<'asc' | 'desc' | null>('asc');
  readonly state = signal<MyClassFormState>('idle');
  /** On phones the page shows either the students or the actions. */
  readonly mobileProgress = linkedSignal<boolean, 'select' | 'assign'>({
    source: inject(MediaService).isMobileView,
    computation: () => 'select',
  });
  /** While the page works on the selection, it can't be changed. */
  readonly isLocked = computed(() =>
    ['loading', 'submitting', 'randomizing'].includes(this.state()),
  );

  readonly lists = computed(() => this.preferences().listFilter, { equal: isDeepEqual });
  /** Those of the chosen lists, each once. */
  readonly students = resource({
    params: () => (this.lists().length ? this.lists() : undefined),
    loader: ({ params }) => this.members.fetchMembersForLists(params),
  });

  private readonly found = computed(() => {
    const search = this.searchText().trim().toLowerCase();
    const students = this.students.hasValue() ? this.students.value() : [];
    if (!search) return students;
    return students.filter(({ firstName, lastName }) =>
      matchesName(`${firstName} ${lastName}`.toLowerCase(), search),
    );
  });
  private readonly sorted = computed(() =>
    studentSort(this.found(), {
      column: this.preferences().sortColumn,
      direction: this.sortDirection(),
      histories: this.actions.histories(),
      flexActivities: new Map(),
    }),
  );
  readonly outOfClass = computed(() => this.sorted().filter(student => this.isOut(student)));
  readonly inClass = computed(() => this.sorted().filter(student => !this.isOut(student)));

  /** By person hash. It outlives a search and a change of lists. */
  private readonly selection = signal<ReadonlyMap<string, MyClassStudent>>(new Map());
  readonly selectedStudents = computed(() => [...this.selection().values()]);
  readonly areAllSelected = computed(
    () => !!this.inClass().length && this.inClass().every(student => this.isSelected(student)),
  );

  readonly actionGroups = this.actions.actionGroups;
  /** Undefined until the teacher chooses: then what was stored counts. */
  private readonly chosenAction = signal<MyClassActionKey | null | undefined>(undefined);
  /** None while the chosen action is not, or no longer, on offer. */
  readonly selectedAction = computed((): MyClassAction | null => {
    const chosen = this.chosenAction() ?? this.preferences().selectedAction;
    const all = this.actionGroups().flatMap(({ items }) => items);
    return all.find(action => !action.disabled && isSameAction(action, chosen)) ?? null;
  });

  selectAction(selectedAction: MyClassAction | null): void {
    this.chosenAction.set(selectedAction);
    this.setPreferences({ selectedAction });
  }

  isSelected({ personHash }: MyClassStudent): boolean {
    return this.selection().has(personHash);
  }

  toggleSelected(student: MyClassStudent): void {
    const selection = new Map(this.selection());
    if (!selection.delete(student.personHash)) selection.set(student.personHash, student);
    this.selection.set(selection);
  }

  /** Selects exactly those in class, or nobody if they all are. */
  toggleSelectAll(): void {
    this.select(this.areAllSelected() ? [] : this.inClass());
  }

  /** Takes those who got the action out of the selection, and keeps who was selected meanwhile. */
  unselect(students: readonly MyClassStudent[]): void {
    const hashes = new Set(students.map(({ personHash }) => personHash));
    this.select(this.selectedStudents().filter(({ personHash }) => !hashes.has(personHash)));
  }

  select(students: readonly MyClassStudent[]): void {
    this.selection.set(new Map(students.map(student => [student.personHash, student])));
  }

  /** Ascending, then descending, then ascending without an arrow. */
  sortBy(sortColumn: MyClassSortColumn): void {
    const isSame = this.preferences().sortColumn === sortColumn;
    const next = { asc: 'desc', desc: null } as const;
    const direction = this.sortDirection();
    this.sortDirection.set(isSame && direction ? next[direction] : 'asc');
    this.setPreferences({ sortColumn });
  }

  private isOut({ personHash }: MyClassStudent): boolean {
    return OUT_OF_CLASS.includes(this.passes.byStudent().get(personHash)?.status.state);
  }
}
