/*
 * Connects the people table, its filters and its actions to PeopleDashboardService, which holds
 * the filters and carries out the work on the selected people. The component itself shapes that
 * state for the template, opens dialogs and routes, and turns the results of calls into snackbars.
 * A status from the link is applied once as a filter and then removed from the URL. Actions that
 * can partly fail report counts, and any failure takes precedence over the success message.
 */
import { Component, computed, effect, inject, input, signal, untracked } from '@angular/core';
import { Router } from '@angular/router';
import { Permission } from '#domain/role/permission.ts';
import { AppRuntimeService } from '#platform/device/app-runtime-service.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { showLoadFailure } from '#ui/load-status/show-load-failure.ts';
import { unlessTooLate } from '#ui/failure/failure-reason.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { FilterFieldType, type FiltersFormData } from '#ui/filter/filter-field.ts';
import { FiltersFormComponent } from '#ui/filter/filters-form-component.ts';
import { OverlayHost } from '#ui/layer/overlay-host.ts';
import { MediaService } from '#ui/media/media-service.ts';
import { SlReportTableComponent } from '#ui/report/sl-report-table-component.ts';
import { SlNavsearchComponent } from '#ui/search-field/sl-navsearch-component.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { ToggleGroupComponent } from '#ui/toggle-group/toggle-group-component.ts';
import { UserListFilterComponent } from '#ui/user-list/user-list-filter-component.ts';
import { AddToListDialogComponent } from '#app/admin/user-lists/add-to-list-dialog-component.ts';
import { RootService } from '#app/core/loading/root-service.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { PeopleSelectorService } from '#app/shared/people-selector/people-selector-service.ts';
import type { UserListRecord } from '#app/shared/user-list-data/user-list-record.ts';
import { ArchiveMessages } from '../archive/archive-messages.ts';
import { ArchiveSelector } from '../archive/archive-selector.ts';
import { PEOPLE_IMPORT_LINK, personFormLink } from '../people-route.ts';
import { PeopleDashboardMessages, PeopleSelectionMessages } from './people-dashboard-messages.ts';
import { PeopleDashboardService } from './people-dashboard-service.ts';
import { type PeopleFilters, STATUSES } from './people-filters.ts';

/** The list of everybody in the Sorla, for administrators. */
@Component({
  selector: 'sl-people-dashboard',
  imports: [
    FiltersFormComponent,
    FormSelectComponent,
    SlBtnComponent,
    SlNavsearchComponent,
    SlReportTableComponent,
    ToggleGroupComponent,
    UserListFilterComponent,
  ],
  providers: [PeopleDashboardService],
  templateUrl: './people-dashboard-component.html',
  styleUrl: './people-dashboard-component.css',
})
export class PeopleDashboardComponent {
  private readonly overlayHost = inject(OverlayHost);
  private readonly peopleSelector = inject(PeopleSelectorService);
  private readonly root = inject(RootService);
  private readonly router = inject(Router);
  private readonly snackBar = inject(SystemAlertSnackBarService);
  protected readonly people = inject(PeopleDashboardService);
  protected readonly isMobileView = inject(MediaService).isMobileView;
  private readonly calls = injectCallRunner();
  /**
   * Used for sending invitations only, while the export and adding to a list share the private
   * runner above. Being protected, it can also be read by the template.
   */
  protected readonly invites = injectCallRunner();
  protected readonly isArchiving = signal(false);
  protected readonly seesLists = inject(PermissionsService).hasPermission(
    Permission.USER_LIST_VIEW,
  );
  /** The phone shell can't save files. */
  protected readonly canDownloadExport = !inject(AppRuntimeService).isNativeApp();
  protected readonly messages = PeopleDashboardMessages;

  /** The tab that a link opens, set by the route. */
  readonly status = input<string>();

  /**
   * The counted key picks the matching number from the statistics and is not passed on itself.
   * Reading value() of a resource that failed would throw, so hasValue() is asked first. Counts
   * are left undefined on phones and while no statistics are there.
   */
  protected readonly statuses = computed(() => {
    const stats = this.people.stats.hasValue() ? this.people.stats.value() : undefined;
    return STATUSES.map(({ counted, ...status }) => ({
      ...status,
      count: this.isMobileView() ? undefined : stats?.[counted],
    }));
  });

  /** The filters on phones, where they open in a sheet. */
  protected readonly filterFields = computed((): FiltersFormData => {
    // Reading the filters here makes the sheet's fields follow every change of them, wherever it
    // was made.
    const { role, grade, userList } = this.people.filters();
    return {
      role: {
        type: FilterFieldType.SINGLE_SELECT,
        label: PeopleDashboardMessages.FILTER_ROLE_LABEL,
        options: this.people.roles(),
        value: role,
      },
      grade: {
        type: FilterFieldType.SINGLE_SELECT,
        label: PeopleDashboardMessages.FILTER_GRADE_LABEL,
        options: this.people.grades(),
        value: grade,
      },
      ...(this.seesLists && {
        userList: {
          type: FilterFieldType.USER_LIST,
          label: PeopleDashboardMessages.FILTER_USER_LIST_PLACEHOLDER,
          value: userList,
        },
      }),
    };
  });

  constructor() {
    const { stats } = this.people;
    // A snackbar would replace the selector's message about the change that caused the reload.
    const error = () => (this.peopleSelector.isOpen() ? undefined : stats.error());
    // Stands in for the resource with the filtered error. The arrow function keeps stats as the
    // receiver of reload.
    const source = { isLoading: stats.isLoading, error, reload: () => stats.reload() };
    showLoadFailure(source, PeopleDashboardMessages.STATS_ERROR);
    // Runs again whenever the status input changes, so a link to another tab also works while the
    // page is already open.
    effect(() => {
      // Only values listed in STATUSES are accepted; a missing or unknown status gives undefined
      // and is ignored.
      const status = STATUSES.find(({ value }) => value === this.status())?.value;
      // Without untracked, signals read while opening the tab would become dependencies of the
      // effect, and a later change to them could open the tab again.
      if (status) untracked(() => this.openTab(status));
    });
  }

  /** If it stayed in the URL, every reload would open it again. */
  private openTab(status: PeopleFilters['status']): void {
    this.updateFilters({ status });
    // With merge, null removes this one parameter and keeps the others. The empty command list
    // stays on the current path, and replaceUrl keeps the address with the status out of the
    // history, so Back does not return to it.
    const queryParams = { status: null };
    const extras = { queryParams, queryParamsHandling: 'merge', replaceUrl: true } as const;
    void this.router.navigate([], extras);
  }

  protected updateFilters(patch: Partial<PeopleFilters>): void {
    this.people.updateFilters(patch);
  }

  protected addPerson(): void {
    void this.router.navigate(personFormLink());
  }

  protected importList(): void {
    void this.router.navigate(PEOPLE_IMPORT_LINK);
  }

  /**
   * Lets people be picked in the selector, whereas archive() below works on the current selection
   * of the dashboard.
   */
  protected openArchivePeopleSelector(): void {
    void this.peopleSelector.open(ArchiveSelector, 'add', {});
  }

  /**
   * Success is announced only if archiveSelection resolves to a truthy value; otherwise nothing is
   * shown here.
   */
  protected async archive(): Promise<void> {
    this.isArchiving.set(true);
    try {
      if (await this.people.archiveSelection())
        this.snackBar.success(ArchiveMessages.SUCCESS_MESSAGE);
    } finally {
      // Also reached when archiving throws, as the flag would otherwise stay set.
      this.isArchiving.set(false);
    }
  }

  protected addToList(): void {
    // A dialog that is closed without a choice emits no list, and then nothing is added.
    this.overlayHost
      .openDialog<UserListRecord>(AddToListDialogComponent)
      .closed.subscribe(list => list && void this.addSelectionTo(list));
  }

  protected async sendInvites(): Promise<void> {
    const { INVITED, INVITES_REFUSED, NOBODY_TO_INVITE, NOT_INVITED, INVITE_ERROR } =
      PeopleSelectionMessages;
    await this.invites.run(
      async () => {
        // Nothing is sent twice by accident: the runner gets retry: false below, so a failed call
        // has to be started again by hand with the selection of that moment.
        const { invited, failed, areRefused } = await this.people.inviteSelection();
        // Both texts take the failed count first and the invited count second; areRefused only
        // decides the wording.
        const notInvited = areRefused ? INVITES_REFUSED : NOT_INVITED;
        // Failures are checked first, so 5 invited and 2 failed gives a warning with both numbers,
        // not a success. If both are 0, the selection held nobody to invite.
        if (failed) this.snackBar.warning(notInvited(failed, invited));
        else if (invited) this.snackBar.success(INVITED(invited));
        else this.snackBar.warning(NOBODY_TO_INVITE);
      },
      // "Try again" would also invite people who were selected since.
      { failed: unlessTooLate(INVITE_ERROR, NOBODY_TO_INVITE), retry: false },
    );
  }

  /**
   * Marked as onlyReads because an export changes no data. The promise is also handed to
   * RootService, which tracks it as loading.
   */
  protected async exportData(): Promise<void> {
    await this.calls.run(
      async () => {
        await this.root.addLoadingPromise(this.people.exportPeople());
      },
      { failed: PeopleDashboardMessages.EXPORT_ERROR, onlyReads: true },
    );
  }

  /**
   * Runs after the dialog has closed, with the list chosen there, and adds the people who are
   * selected at that time.
   */
  private async addSelectionTo(list: UserListRecord): Promise<void> {
    const { ADDED_TO_LIST, NOT_ADDED_TO_LIST, ADD_TO_LIST_ERROR } = PeopleSelectionMessages;
    await this.calls.run(
      async () => {
        const { added, refused } = await this.people.addSelectionToList(list.id);
        // A single refusal is enough for the warning: with 3 added and 1 refused, the text gets
        // the 1 and the title of the list, and the 3 are not mentioned.
        if (refused) this.snackBar.warning(NOT_ADDED_TO_LIST(refused, list.title));
        else this.snackBar.success(ADDED_TO_LIST(added, list.title));
      },
      { failed: ADD_TO_LIST_ERROR },
    );
  }
}
