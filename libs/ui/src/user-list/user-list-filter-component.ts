/*
 * Lets the user pick lists or other options in a select or, through a bottom sheet, in a separate
 * sheet component. The value may hold bare IDs or whole options, and computed signals turn it into
 * labelled options: first from those picked here, then from the loaded lists. What the sheet
 * returns goes through change(), which remembers the names, writes the value and emits it. The new
 * value then flows back through the same signals into the shown selection.
 */
import {
  Component,
  type ResourceRef,
  booleanAttribute,
  computed,
  inject,
  input,
  model,
  output,
  resource,
  signal,
  viewChild,
} from '@angular/core';
import type { Observable } from 'rxjs';
import {
  FormGroupedSelectComponent,
  type GroupedSelectValue,
} from '../grouped-select/form-grouped-select-component.ts';
import { FormSheetGroupedSelectComponent } from '../grouped-select/form-sheet-grouped-select-component.ts';
import type {
  GroupedSelectCategory,
  GroupedSelectOption,
} from '../grouped-select/grouped-select-option.ts';
import { showLoadFailure } from '../load-status/show-load-failure.ts';
import { MediaService } from '../media/media-service.ts';
import { SelectFloatingLabelBase } from '../select/select-floating-label-base.ts';
import { BottomSheetEvent } from '../sheet/bottom-sheet-event.ts';
import { BottomSheetService } from '../sheet/bottom-sheet-service.ts';
import {
  UserListFilterMobileComponent,
  type UserListFilterMobileData,
  type UserListFilterMobileResult,
} from './user-list-filter-mobile-component.ts';
import { DELETED_LIST, UserListFilterService } from './user-list-filter-service.ts';

/**
 * Doubles as a marker: change() recognises options without a known name by this label.
 */
const UNNAMED = '…';
const NAMES_ERROR = 'There was an issue loading user lists';

/**
 * A number needs its name looked up. An option brings its label along, so nothing is loaded for
 * it.
 */
type UserList = number | GroupedSelectOption;
type UserListFilterValue = UserList | readonly UserList[] | null | undefined;

/** Selects user lists or other groups of people. Its value contains their IDs. */
@Component({
  selector: 'sl-user-list-filter',
  imports: [FormGroupedSelectComponent, FormSheetGroupedSelectComponent],
  templateUrl: './user-list-filter-component.html',
})
export class UserListFilterComponent extends SelectFloatingLabelBase<UserListFilterValue> {
  private readonly service = inject(UserListFilterService);

  override readonly value = model<UserListFilterValue>();
  /** Replaces the categories of the user lists. */
  readonly options = input<readonly GroupedSelectCategory[]>();
  readonly multiple = input(true, { transform: booleanAttribute });
  /**
   * The transform lets a bare attribute count as true, and the text "false" as false.
   */
  readonly hideSelected = input(false, { transform: booleanAttribute });
  readonly disableWrapping = input(false, { transform: booleanAttribute });
  /** In a bottom sheet, the lists are always visible, and the sheet asks for the selection. */
  readonly layout = input<'desktop' | 'in-bottom-sheet'>('desktop');
  readonly commitChanges$ = input<Observable<unknown>>();
  readonly clearSelection = input<Observable<unknown>>();
  /** "full" emits the selected options instead of their IDs. */
  readonly returnMode = input<'value' | 'full'>('value');

  /**
   * Emits only from change(), so a value set by the parent doesn't trigger it.
   */
  readonly selectChanged = output<UserListFilterValue>();

  /**
   * Calls the service while the fields are initialised, so it has to stay below the injected
   * service.
   */
  private readonly defaultOptions: readonly GroupedSelectCategory[] = [
    { ...this.service.getCategory('myListsCurrentTerm'), openByDefault: true },
    this.service.getCategory('myLists'),
    this.service.getCategory('allCurrentTerm'),
    { ...this.service.getCategory('all'), usedForUserSearch: true },
  ];

  /** The category that was open last in the sheet. It opens again. */
  private readonly lastCategory = signal<unknown>(undefined);
  /**
   * After a confirmed sheet, openByDefault is overwritten in every category. With 'all' as the
   * last one, 'myListsCurrentTerm' loses its flag, so that two categories don't claim to be open.
   */
  protected readonly categories = computed(() => {
    const categories = this.options() ?? this.defaultOptions;
    const last = this.lastCategory();
    return last === undefined
      ? categories
      : categories.map(category => ({ ...category, openByDefault: category.value === last }));
  });

  /** The names of options selected here are already known, even if they aren't user lists. */
  private readonly picked = signal<readonly GroupedSelectOption[]>([]);
  /**
   * Brings each form of the value to one array: null gives [], 12 gives [12], and [12, 13] stays
   * as it is. IDs picked here become options again, so their names need no loading.
   */
  private readonly values = computed(() =>
    [this.value() ?? []]
      .flat()
      .map(value => this.picked().find(option => option.value === value) ?? value),
  );
  /** Loads the names of lists for which only the ID is known. */
  protected readonly lists: ResourceRef<GroupedSelectOption<number>[] | undefined> = resource({
    // With undefined as params the resource stays idle. Nothing is fetched while the value is
    // empty or holds only options with labels.
    params: () => this.values().some(value => typeof value === 'number') || undefined,
    loader: () => this.service.getLists('all'),
  });
  protected readonly selection = computed<GroupedSelectValue>(() => {
    const selection = this.values().flatMap(value => {
      if (typeof value !== 'number') return value;
      // Until the lists have loaded, or if that fails, the list stays selected without its name.
      if (!this.lists.hasValue()) return { value, label: UNNAMED };
      // value() would throw after a failed load, which the check of hasValue() above prevents. An
      // ID that isn't among the loaded lists stays selected under the substitute name.
      return (
        this.lists.value().find(list => list.value === value) ?? { value, label: DELETED_LIST }
      );
    });
    // A single select takes the first entry, or null if there is none.
    return this.multiple() ? selection : (selection[0] ?? null);
  });

  private readonly bottomSheet = inject(BottomSheetService);
  protected readonly isMobileView = inject(MediaService).isMobileView;
  private readonly select = viewChild(FormGroupedSelectComponent);

  constructor() {
    super();
    showLoadFailure(this.lists, NAMES_ERROR);
  }

  focus(): void {
    // Does nothing while the select isn't rendered.
    this.select()?.focus();
  }

  protected readonly openBottomSheet = (): void => {
    // The sheet gets the state at the moment of opening. Later changes of the inputs don't reach
    // it.
    const data: UserListFilterMobileData = {
      id: this.id(),
      selection: this.selection(),
      categories: this.categories(),
      multiple: this.multiple(),
    };
    this.bottomSheet
      .open<UserListFilterMobileResult>(UserListFilterMobileComponent, { data })
      .closed.subscribe(result => {
        // A sheet that is dismissed closes without this type, and the selection stays as it was.
        if (result?.type !== BottomSheetEvent.SUBMIT) return;
        this.lastCategory.set(result.data.lastSelectedCategory);
        this.change(result.data.selectedLists);
      });
  };

  /**
   * For example, options 12 with the label "…" and 13 with "Homeroom 7B" give the value [12, 13],
   * but only 13 is remembered as picked.
   */
  protected change(selection: GroupedSelectValue): void {
    const options = [selection ?? []].flat();
    // Remembering "…" would make it the lasting name of the list, since picked options take
    // precedence over loaded ones.
    this.picked.set(options.filter(({ label }) => label !== UNNAMED));
    const chosen =
      this.returnMode() === 'full' ? options : options.map(({ value }) => value as number);
    // Clearing gives [] for a multiple select and null for a single one.
    const value = this.multiple() ? chosen : (chosen[0] ?? null);
    this.value.set(value);
    this.selectChanged.emit(value);
  }
}
