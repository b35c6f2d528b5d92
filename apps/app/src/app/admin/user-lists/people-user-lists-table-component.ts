/*
 * Shows the store's lists after filtering and sorting them on the client, one page at a time. The
 * data passes through a chain of computed signals: the matching lists, then their sorted order
 * with new lists in front, from which the report table fetches its slices. The selection branches
 * off before sorting and holds just the lists that the user can edit. Bulk changes and membership
 * changes go through the store, whose updated lists then flow back through the same chain.
 */
import {
  Component,
  type TemplateRef,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { RunningSaves } from '#ui/failure/running-saves.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { MediaService } from '#ui/media/media-service.ts';
import { pageOf } from '#ui/paginator/page-of.ts';
import { type ReportTable, createReportTable } from '#ui/report/create-report-table.ts';
import { SlReportTableComponent } from '#ui/report/sl-report-table-component.ts';
import { createSelection } from '#ui/selection/create-selection.ts';
import { FormToggleComponent } from '#ui/toggle/form-toggle-component.ts';
import { PeopleSelectorService } from '#app/shared/people-selector/people-selector-service.ts';
import type { UserListRecord } from '#app/shared/user-list-data/user-list-record.ts';
import { userListColumns } from './user-list-columns.ts';
import { type UserListFilters, filterLists, sortLists } from './user-list-filters.ts';
import { UserListMessages } from './user-list-messages.ts';
import { UserListSelector } from './user-list-selector.ts';
import { UserListStore } from './user-list-store.ts';

/** The table of the filtered user lists. */
@Component({
  selector: 'sl-people-userlists-table',
  imports: [FormToggleComponent, SlBtnComponent, SlIconComponent, SlReportTableComponent],
  templateUrl: './people-user-lists-table-component.html',
  styles: `
    :host {
      --sl-report-row-height: 3rem;
    }
    sl-icon {
      --sl-icon-size: 1.125rem;
      margin-right: 0.375rem;
      color: var(--sl-text-muted);
    }
    sl-btn {
      justify-self: start;
    }
  `,
})
export class PeopleUserListsTableComponent {
  private readonly isMobileView = inject(MediaService).isMobileView;
  private readonly selector = inject(PeopleSelectorService);
  private readonly snackBar = inject(SystemAlertSnackBarService);
  protected readonly ulStore = inject(UserListStore);
  private readonly failures = inject(FailureService);
  private readonly saves = inject(RunningSaves);

  readonly filters = input.required<UserListFilters>();
  readonly edit = output<number>();

  /**
   * The cell templates come from this component's view, so they can't be read before the view
   * exists. The columns are therefore given to the table as a function.
   */
  private readonly marks = viewChild.required<TemplateRef<unknown>>('marks');
  private readonly members = viewChild.required<TemplateRef<unknown>>('members');
  private readonly active = viewChild.required<TemplateRef<unknown>>('active');

  protected readonly messages = UserListMessages;
  /**
   * Sorting is left out here, so that the selection below, which is built on this signal, doesn't
   * depend on the order of the rows.
   */
  private readonly found = computed(() =>
    filterLists(this.ulStore.lists(), this.filters(), this.ulStore.ownHash()),
  );
  /** New lists come first until the table is sorted, so that they aren't lost among hundreds. */
  private readonly newIds = computed(() => this.ulStore.created().slice(this.createdBefore()));
  /** The rows of all pages. */
  readonly filteredRows = computed(() => {
    // This refers to the table declared below, whose fetch in turn reads these rows. That works
    // because a computed signal runs when it is first read, not when it is declared.
    const rows = sortLists(this.found(), this.table.sort());
    const newIds = this.newIds();
    const isNew = ({ id }: UserListRecord) => newIds.includes(id);
    // Both parts keep the sorted order. If rows 1, 2, 3, 4 are sorted and 3 is new, the result is
    // 3, 1, 2, 4.
    return newIds.length ? [...rows.filter(isNew), ...rows.filter(one => !isNew(one))] : rows;
  });

  protected readonly table: ReportTable<UserListRecord> = createReportTable({
    filter: this.filters,
    revision: this.ulStore.lists,
    sort: { active: 'title', direction: 'asc' },
    idOf: ({ id }) => id,
    fetch: async ({ offset, limit }) => {
      // The store shares one request among all callers, so going to another page doesn't fetch the
      // lists again.
      await this.ulStore.load();
      const rows = this.filteredRows();
      // The table asks by offset, but pageOf takes a page index: offset 50 with limit 25 is page
      // index 2.
      const items = pageOf(rows, { pageIndex: offset / limit, pageSize: limit });
      // The token is the number of rows on all pages, not a position.
      return { items, pageToken: rows.length };
    },
    columns: () =>
      userListColumns(
        { marks: this.marks(), members: this.members(), active: this.active() },
        this.isMobileView(),
      ),
    rowActions: () => [
      {
        icon: 'sl-edit',
        label: UserListMessages.COL_EDIT,
        idFn: ({ id }) => `people-lists-click-edit-${id}`,
        // The row is passed to the same check that limits the selection, so a list that can't be
        // edited can't be selected either.
        isDisabled: list => !this.ulStore.canEditList(list),
        run: ({ id }) => this.edit.emit(id),
      },
    ],
  });

  /** How many lists had been created when the table was sorted. */
  private readonly createdBefore = linkedSignal({
    source: this.table.sort,
    // The count must change with the sort alone. If created were tracked, each new list would
    // raise the count at once and newIds would stay empty. With two lists created before a sort,
    // the count is 2, and slice(2) then yields just those created later.
    computation: () => untracked(this.ulStore.created).length,
  });

  /** The selection includes rows of all pages, but not the lists of others, which are read-only. */
  protected readonly action = createSelection(
    computed(() => this.found().filter(list => this.ulStore.canEditList(list))),
    ({ id }) => id,
  );
  /**
   * The homeroom flags that can be set for the selection, which are those that at least one list
   * doesn't have.
   */
  protected readonly homeroomChoices = computed(() =>
    [true, false].filter(flag => this.action.selection().some(one => one.isHomeroom !== flag)),
  );
  /** The homeroom flag that is being saved. */
  protected readonly savedHomeroom = signal<boolean | undefined>(undefined);

  constructor() {
    // New lists are placed on the first page, so the table goes back there. The call is untracked
    // so that signals read inside it don't trigger this effect again.
    effect(() => {
      if (this.newIds().length) untracked(() => this.table.returnToStart());
    });
  }

  protected async setHomeroom(isHomeroom: boolean): Promise<void> {
    // The IDs are taken before the wait, so a selection that changes during the save doesn't alter
    // what is saved.
    const ids = this.action.selection().map(({ id }) => id);
    this.savedHomeroom.set(isHomeroom);
    try {
      await this.saves.add(this.ulStore.setHomeroom(ids, isHomeroom));
      // Happens only after success. If the save fails, the selection stays and the user can try
      // again.
      this.action.clearSelection();
      this.snackBar.success(
        isHomeroom
          ? UserListMessages.SET_HOMEROOM_SUCCESS_SNACKBAR
          : UserListMessages.REMOVE_HOMEROOM_SUCCESS_SNACKBAR,
      );
    } catch (error) {
      this.failures.show(UserListMessages.HOMEROOM_ERROR, error);
    } finally {
      // Runs after success and failure alike, as otherwise the flag would still count as being
      // saved.
      this.savedHomeroom.set(undefined);
    }
  }

  /**
   * Opens on the page that is useful first: a list with 12 members on "remove", an empty one on
   * "add". An SIS list opens on "remove" even when empty, because its "add" page is excluded.
   */
  protected async manageMembers({ id, title, memberCount, isSIS }: UserListRecord): Promise<void> {
    const isOpen = await this.selector.open(
      UserListSelector,
      memberCount || isSIS ? 'remove' : 'add',
      {
        title,
        data: { listId: id },
        ...(isSIS && {
          isReadOnly: true,
          pagesBlacklist: ['add'],
          customAlert: UserListMessages.SIS_LIST_PEOPLE_SELECTOR_ALERT,
        }),
      },
    );
    // Members of an SIS list are read-only here, so there is nothing to fetch again.
    if (!isOpen || isSIS) return;
    // open() resolves while the selector is still in use, so the list is fetched after it closes.
    // Otherwise the member count in the table could be out of date.
    await firstValueFrom(this.selector.eventWhen('after-closed'));
    try {
      await this.ulStore.fetch(id);
    } catch (error) {
      this.failures.show(UserListMessages.UPDATE_ERROR(title), error);
    }
  }
}
