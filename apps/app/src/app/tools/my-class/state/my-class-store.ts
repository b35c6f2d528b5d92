import { Service, computed, inject, linkedSignal, resource, signal } from '@angular/core';
import { CHECKINS_CHANGED } from '#app/school/checkin/checkin-service.ts';
import { isDeepEqual } from '#domain/equal/is-deep-equal.ts';
import { HallPassStatus } from '#domain/hall-pass/hall-pass-status.ts';
import { matchesName } from '#domain/name-search/matches-name.ts';
import { plain } from '#domain/name-search/plain.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { MediaService } from '#ui/media/media-service.ts';
import { injectReload } from '#ui/stream-manager/inject-reload.ts';
import { refreshOn } from '#ui/stream-manager/refresh-on.ts';
import { MINUTE } from '#ui/time/inject-now.ts';
import { pollWhileVisible } from '#ui/time/poll-while-visible.ts';
import { MyClassActionsService } from '../actions/my-class-actions-service.ts';
import { isFlexCheckInAction } from '../actions/my-class-actions.ts';
import { MyClassFlexTimeService } from '../flex-time/my-class-flex-time-service.ts';
import { MyClassHallPassService } from './my-class-hall-pass-service.ts';
import { MyClassListMembersService } from './my-class-list-members-service.ts';
import { MyClassPreferencesService } from './my-class-preferences-service.ts';
import { isFlexList } from './my-class-preferences.ts';
import {
  type MyClassAction,
  type MyClassActionKey,
  type MyClassFormState,
  type MyClassList,
  type MyClassPreferences,
  type MyClassSortColumn,
  type MyClassStudent,
  isSameAction,
} from './my-class-types.ts';
import { pickRandomly } from './random-pick.ts';
import { searchSchool } from './school-search.ts';
import { studentSort } from './student-sort.ts';
import { takeListsFromUrl } from './take-lists-from-url.ts';

const OUT_OF_CLASS: readonly unknown[] = [
  HallPassStatus.PENDING_APPROVAL,
  HallPassStatus.ACTIVE,
  HallPassStatus.OVERDUE,
];

const isMemberList = (list: MyClassList) => !isFlexList(list);

interface MembersSource {
  readonly lists: readonly MyClassList[];
  readonly students: readonly MyClassStudent[] | undefined;
}

/** The students on the page and the teacher's choices. Each visit has its own instance. */
@Service({ autoProvided: false })
export class MyClassStore {
  private readonly actions = inject(MyClassActionsService);
  private readonly failures = inject(FailureService);
  private readonly flexTime = inject(MyClassFlexTimeService);
  private readonly membersService = inject(MyClassListMembersService);
  private readonly passes = inject(MyClassHallPassService);
  private readonly stored = inject(MyClassPreferencesService);

  /** Change the preferences with `setPreferences`, which also stores them. */
  readonly preferences = this.stored.value;
  readonly searchTextFilter = signal('');
  readonly sortDirection = signal<'asc' | 'desc' | null>('asc');
  readonly formState = signal<MyClassFormState>('idle');
  /** On phones the page shows either the students or the actions. */
  readonly mobileProgress = linkedSignal<boolean, 'select' | 'assign'>({
    source: inject(MediaService).isMobileView,
    computation: () => 'select',
  });
  /**
   * Nothing can be assigned while the actions load for the first time or the selection is being
   * processed.
   */
  readonly isLocked = computed(
    () => this.formState() !== 'idle' || this.actions.types.status() === 'loading',
  );

  private readonly chosenLists = computed(() => this.preferences().listFilter, {
    equal: isDeepEqual,
  });
  readonly lists = this.actions.lists;
  /** The students of the chosen lists, each once. */
  readonly students = resource({
    params: () => (this.chosenLists().length ? this.chosenLists() : undefined),
    loader: ({ params }) => this.membersService.fetchMembersForLists(params),
  });
  /** Loads the students again after an assignment. */
  readonly reloadStudents = injectReload(this.students);

  /**
   * Undefined until the chosen lists have loaded. If a refresh fails, the previous students stay.
   */
  readonly members = linkedSignal<MembersSource, readonly MyClassStudent[] | undefined>({
    source: () => ({
      lists: this.chosenLists(),
      students: this.students.hasValue() ? this.students.value() : undefined,
    }),
    computation: ({ lists, students }, before) =>
      students ?? (before?.source.lists === lists ? before.value : undefined),
  });

  private readonly found = computed(() => {
    const search = plain(this.searchTextFilter());
    const students = this.members() ?? [];
    if (!search) return students;
    return students.filter(({ firstName, lastName }) =>
      matchesName(plain(`${firstName} ${lastName}`), search),
    );
  });
  private readonly sorted = computed(() => this.sort(this.found()));
  readonly studentsWithHallpass = computed(() =>
    this.sorted().filter(student => this.isOut(student)),
  );
  readonly studentsWithoutHallpass = computed(() =>
    this.sorted().filter(student => !this.isOut(student)),
  );

  /** Runs while no student on the lists matches the search. */
  readonly schoolSearch = searchSchool(
    computed(() => (this.members() && !this.found().length ? this.searchTextFilter().trim() : '')),
  );
  readonly studentsFromEntireSchool = computed(() =>
    this.sort(this.schoolSearch.hasValue() ? this.schoolSearch.value() : []),
  );

  /**
   * The selected students by person hash. The selection survives a search and a change of lists.
   */
  private readonly selection = signal<ReadonlyMap<string, MyClassStudent>>(new Map());
  readonly selectedStudents = computed(() => [...this.selection().values()]);
  readonly areAllSelected = computed(
    () =>
      !!this.studentsWithoutHallpass().length &&
      this.studentsWithoutHallpass().every(student => this.isStudentSelected(student)),
  );

  /** The number of selected students that a search or a change of lists hides. */
  readonly hiddenCount = computed(() => {
    const shown = [...this.found(), ...this.studentsFromEntireSchool()];
    const hashes = new Set(shown.map(({ personHash }) => personHash));
    return this.selectedStudents().filter(({ personHash }) => !hashes.has(personHash)).length;
  });

  /** The hash of the student whom the random pick highlights at the moment. */
  readonly randomizer = signal<string | null>(null);
  readonly pickedStudent = signal<MyClassStudent | undefined>(undefined);

  readonly actionGroups = this.actions.actionGroups;
  /** Undefined until the teacher chooses an action. Until then, the stored action applies. */
  private readonly chosenAction = signal<MyClassActionKey | null | undefined>(undefined);
  private readonly actionKey = computed(
    () => this.chosenAction() ?? this.preferences().selectedAction,
  );
  /** Null while the chosen action isn't available. */
  readonly selectedAction = computed((): MyClassAction | null => {
    const chosen = this.actionKey();
    const all = this.actionGroups().flatMap(({ items }) => items);
    return all.find(action => !action.disabled && isSameAction(action, chosen)) ?? null;
  });

  constructor() {
    // Check-ins and registrations have already cleared the cached lists that they changed.
    refreshOn(CHECKINS_CHANGED, this.students);
    // Follows the students who check in elsewhere, such as at a kiosk, and those who leave a list or the
    // school.
    pollWhileVisible(() => void this.refresh(this.lists().filter(isFlexList)));
    pollWhileVisible(() => void this.refresh(this.lists().filter(isMemberList)), MINUTE);
    takeListsFromUrl(this.stored.isLoaded, listFilter => this.setPreferences({ listFilter }));
  }

  setPreferences(changes: Partial<MyClassPreferences>): void {
    this.stored.save(changes);
    // Otherwise the check-in would be selected again when the teacher returns to an activity.
    const hasLeftActivity = !!changes.listFilter && !this.actions.includeFlexTimeCheckin();
    if (hasLeftActivity && isFlexCheckInAction(this.actionKey())) this.selectAction(null);
  }

  selectAction(selectedAction: MyClassAction | null): void {
    this.chosenAction.set(selectedAction);
    this.setPreferences({ selectedAction });
  }

  isStudentSelected({ personHash }: MyClassStudent): boolean {
    return this.selection().has(personHash);
  }

  toggleSelected(student: MyClassStudent): void {
    const selection = new Map(this.selection());
    if (!selection.delete(student.personHash)) selection.set(student.personHash, student);
    this.selection.set(selection);
  }

  /** Selects exactly the students in class, or nobody if they are all selected. */
  toggleSelectAll(): void {
    this.select(this.areAllSelected() ? [] : this.studentsWithoutHallpass());
  }

  /** Keeps the students who were selected while the action ran for these. */
  unselect(students: readonly MyClassStudent[]): void {
    const hashes = new Set(students.map(({ personHash }) => personHash));
    this.select(this.selectedStudents().filter(({ personHash }) => !hashes.has(personHash)));
  }

  select(students: readonly MyClassStudent[]): void {
    this.selection.set(new Map(students.map(student => [student.personHash, student])));
  }

  /**
   * Loads the lists past their cache after somebody was refused. Unselects and returns the students
   * who are no longer on them.
   */
  async dropMissing(): Promise<readonly MyClassStudent[]> {
    const [lists, before] = [this.chosenLists(), this.members() ?? []];
    const missing = new Map(before.map(student => [student.personHash, student]));
    try {
      await this.membersService.refresh(lists);
      const present = await this.membersService.fetchMembersForLists(lists);
      for (const { personHash } of present) missing.delete(personHash);
    } catch (error) {
      this.failures.report(error);
      missing.clear();
    }
    this.reloadStudents();
    this.unselect([...missing.values()]);
    return [...missing.values()];
  }

  async selectRandom(): Promise<void> {
    if (this.isLocked() || !this.studentsWithoutHallpass().length) return;
    this.select([]);
    this.pickedStudent.set(undefined);
    this.formState.set('randomizing');
    const picked = await pickRandomly(this.studentsWithoutHallpass, student =>
      this.randomizer.set(student?.personHash ?? null),
    );
    this.randomizer.set(null);
    this.formState.set('idle');
    this.select(picked ? [picked] : []);
    this.pickedStudent.set(picked);
  }

  /**
   * The first press sorts ascending, the second descending, and the third ascending without an
   * arrow.
   */
  onSortChanged(sortColumn: MyClassSortColumn): void {
    const isSame = this.preferences().sortColumn === sortColumn;
    const next = { asc: 'desc', desc: null } as const;
    const direction = this.sortDirection();
    this.sortDirection.set(isSame && direction ? next[direction] : 'asc');
    this.setPreferences({ sortColumn });
  }

  /** Loads the lists past their cache. If that fails, the page stays as it is. */
  private async refresh(lists: readonly MyClassList[]): Promise<void> {
    if (!lists.length) return;
    try {
      await this.membersService.refresh(lists);
      this.reloadStudents();
    } catch (error) {
      this.failures.report(error);
    }
  }

  private sort(students: readonly MyClassStudent[]): MyClassStudent[] {
    return studentSort(students, {
      column: this.preferences().sortColumn,
      direction: this.sortDirection(),
      histories: this.actions.histories(),
      flexActivities: this.flexTime.activities(),
    });
  }

  private isOut({ personHash }: MyClassStudent): boolean {
    return OUT_OF_CLASS.includes(this.passes.byStudent().get(personHash)?.status.state);
  }
}
