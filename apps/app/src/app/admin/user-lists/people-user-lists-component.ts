/*
 * Keeps the page's filters in query parameters and turns them into the two shapes that the page
 * needs: the criteria for filtering the lists and the fields of the filter form. A change in the
 * form goes to the query parameters first, and the computed values follow from there, so there is
 * no second copy to keep in step. The store is provided here, so its lists live as long as this
 * component, and the dialogs, the table and the export work on what it holds. Terms and periods
 * are loaded separately and supply nothing but options.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, ViewContainerRef, computed, inject, resource, viewChild } from '@angular/core';
import { AppRuntimeService } from '#platform/device/app-runtime-service.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { showLoadFailure } from '#ui/load-status/show-load-failure.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { FilterFieldType, type FiltersFormData } from '#ui/filter/filter-field.ts';
import { FiltersFormComponent } from '#ui/filter/filters-form-component.ts';
import { MediaService } from '#ui/media/media-service.ts';
import { ModalOverlayActionType } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';
import { SlMultiPersonSearchComponent } from '#ui/person-search/sl-multi-person-search-component.ts';
import { SlNavsearchComponent } from '#ui/search-field/sl-navsearch-component.ts';
import { SlTooltipComponent } from '#ui/text/sl-tooltip-component.ts';
import { ToggleGroupComponent } from '#ui/toggle-group/toggle-group-component.ts';
import { BsPeriodsService } from '#app/school/schedules/bs-periods-service.ts';
import { TermsService } from '#app/school/schedules/terms-service.ts';
import { QueryParamService } from '#app/core/query-params/query-param-service.ts';
import type { UserListRecord } from '#app/shared/user-list-data/user-list-record.ts';
import { PeopleUserListsEditComponent } from './edit/people-user-lists-edit-component.ts';
import { exportUserLists } from './export-user-lists.ts';
import { UserListImportComponent } from './import/user-list-import-component.ts';
import { PeopleUserListsTableComponent } from './people-user-lists-table-component.ts';
import { type UserListFilters, filterLists } from './user-list-filters.ts';
import { UserListMessages as messages } from './user-list-messages.ts';
import { UserListStore } from './user-list-store.ts';

/**
 * One shared empty array serves both as the default of the list filters and as the value that
 * clears them.
 */
const NONE: readonly string[] = [];

/**
 * The set drops repeated values and keeps the order of first occurrence, so the codes 1, 2, 1 give
 * the options 1 and 2.
 */
const toOptions = (values: readonly string[]) =>
  [...new Set(values)].map(value => ({ label: value, value }));

/**
 * The page of user lists, which are used for filters and assignments. The URL contains the page's
 * filters.
 */
@Component({
  selector: 'sl-people-user-lists',
  imports: [
    FiltersFormComponent,
    PeopleUserListsTableComponent,
    SlBtnComponent,
    NgTemplateOutlet,
    SlMultiPersonSearchComponent,
    SlNavsearchComponent,
    SlTooltipComponent,
    ToggleGroupComponent,
  ],
  providers: [QueryParamService, UserListStore],
  templateUrl: './people-user-lists-component.html',
  styleUrl: './people-user-lists-component.css',
})
export class PeopleUserListsComponent {
  private readonly overlays = inject(ModalOverlayService);
  private readonly periodsService = inject(BsPeriodsService);
  private readonly query = inject(QueryParamService);
  private readonly snackBar = inject(SystemAlertSnackBarService);
  private readonly termsService = inject(TermsService);
  private readonly viewContainer = inject(ViewContainerRef);
  private readonly calls = injectCallRunner();
  private readonly table = viewChild.required(PeopleUserListsTableComponent);
  protected readonly ulStore = inject(UserListStore);
  protected readonly isMobileView = inject(MediaService).isMobileView;
  /** The phone shell can't save files. */
  protected readonly canExport = !inject(AppRuntimeService).isNativeApp();
  protected readonly messages = messages;

  /**
   * This initializer reads ulStore, so it must stay below that field. The default of my_lists is
   * worked out once, at construction: an administrator starts with all lists, anyone else with
   * their own.
   */
  private readonly queryParams = this.query.useQueryParams({
    title: '',
    manager_hashes: NONE,
    my_lists: !this.ulStore.isAdmin(),
    term_ids: NONE,
    period_ids: NONE,
  });
  /**
   * Translates the names used in the URL into those that filterLists expects. A parameter that is
   * added above has no effect on the rows until it is mapped here too.
   */
  protected readonly filters = computed((): UserListFilters => {
    const { title, manager_hashes, my_lists, term_ids, period_ids } = this.queryParams();
    return {
      title,
      listManagerHashes: manager_hashes,
      showMine: my_lists,
      termSourceIds: term_ids,
      periodSourceIds: period_ids,
    };
  });

  protected readonly scopes = [
    { label: messages.BUTTON_LABEL_ALL_LISTS, value: false, id: 'people-lists-click-all-lists' },
    { label: messages.BUTTON_LABEL_MY_LISTS, value: true, id: 'people-lists-click-my-lists' },
  ];
  /**
   * loadOptions creates a resource, which needs an injection context. Field initializers run in
   * one, but a later call from an event handler would throw.
   */
  private readonly terms = this.loadOptions(() => this.termsService.fetchAll());
  private readonly periods = this.loadOptions(() => this.periodsService.fetchAll());
  protected readonly filterFields = computed((): FiltersFormData => {
    // hasValue() is checked first because there is no value to read during loading or after a
    // failure. The filter then has an empty list of options, while its selected value from the URL
    // is kept.
    const terms = this.terms.hasValue() ? this.terms.value() : [];
    const periods = this.periods.hasValue() ? this.periods.value() : [];
    const select = { type: FilterFieldType.MULTI_SELECT, enableSearchOnMobile: false };
    return {
      term_ids: {
        ...select,
        label: messages.FILTER_LABEL_TERM,
        options: toOptions(terms.map(({ sourcedId }) => sourcedId)),
        value: this.filters().termSourceIds,
      },
      period_ids: {
        ...select,
        label: messages.FILTER_LABEL_PERIOD,
        options: toOptions(periods.map(({ shortCode }) => shortCode)),
        value: this.filters().periodSourceIds,
      },
    };
  });

  /**
   * The keys must be names from queryParams, such as term_ids, which is why filterFields uses the
   * same names. Nobody waits for the update.
   */
  protected updateFilters(params: Readonly<Record<string, unknown>>): void {
    void this.query.updateQueryParams(params);
  }

  /**
   * The ID goes to the dialog unchanged, including null. The outcome is known only when the dialog
   * has closed, and a result other than CREATE or DELETE needs nothing here.
   */
  protected openEditModal(id: number | null): void {
    this.overlays
      .open<UserListRecord>(PeopleUserListsEditComponent, { data: { id } }, this.viewContainer)
      .afterClosed.subscribe(({ type, data }) => {
        if (type === ModalOverlayActionType.CREATE) {
          this.snackBar.success(messages.CREATED);
          // A CREATE result must carry the new record, because showList reads its fields.
          this.showList(data!);
        }
        if (type === ModalOverlayActionType.DELETE) this.snackBar.default(messages.DELETED);
      });
  }

  /** Clears the filters if they hide the list. */
  private showList(list: UserListRecord): void {
    // Runs the table's own filter on this one list, so both agree on what is visible. With the
    // title filter "chess", a new list "Robotics" usually gives an empty result, and the filters
    // are cleared.
    if (filterLists([list], this.filters(), this.ulStore.ownHash()).length) return;
    // my_lists is left alone, since a list counts as managed by its creator and so passes that
    // filter for them.
    this.updateFilters({ title: '', manager_hashes: NONE, term_ids: NONE, period_ids: NONE });
  }

  protected importFile(): void {
    this.overlays.open(UserListImportComponent, {}, this.viewContainer);
  }

  protected async exportList(): Promise<void> {
    await this.calls.run(
      async () => {
        // Waits for the lists, so that an early click doesn't export an empty table. If they have
        // loaded already, this resolves without another request; after a failed load, it tries
        // again.
        await this.ulStore.load();
        // The rows are read after the wait. They come from every page of the table, in the order
        // shown there, not just from the page in view.
        await exportUserLists(this.table().filteredRows());
      },
      { failed: messages.EXPORT_ERROR, onlyReads: true },
    );
  }

  /** The page works without the options of a filter, so a failure is shown only in a snackbar. */
  private loadOptions<T>(fetch: () => Promise<T>) {
    const options = resource({ loader: fetch });
    showLoadFailure(options, error => (error as Error).message);
    return options;
  }
}
