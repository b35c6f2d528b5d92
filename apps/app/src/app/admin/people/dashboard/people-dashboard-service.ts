/*
 * Loads the people table, keeps its filters and selection, and carries out the actions on selected
 * people. A change of `filters` flows through `filterState` into the table's fetch and into the
 * export. Archiving, adding to a list and inviting start from the current selection, and then
 * deselect people so that what stays selected is what a next try should cover. When
 * `PEOPLE_CHANGED` fires, the table, the counts and the selection are brought up to date together.
 */
import { Service, computed, inject, resource, signal } from '@angular/core';
import { Router } from '@angular/router';
import { SorlaPeopleManager } from '#generated/services/sorla_people_manager';
import { MediaService } from '#ui/media/media-service.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { canRetry, isTooLate } from '#ui/failure/failure-reason.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { ServerError } from '#ui/failure/server-error.ts';
import { createReportTable } from '#ui/report/create-report-table.ts';
import { createSelection } from '#ui/selection/create-selection.ts';
import { refreshOn } from '#ui/stream-manager/refresh-on.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { RolesService } from '#app/session/roles/roles-service.ts';
import { GradesService } from '#app/shared/sorla/grades-service.ts';
import { toStatFilterEntry } from '../admin/stat-filter.ts';
import { ArchiveMessages } from '../archive/archive-messages.ts';
import { injectCanEditPerson } from '../can-edit-person.ts';
import { LastOwnerService } from '../last-owner-service.ts';
import { PeopleManagerService } from '../people-manager-service.ts';
import { personFormLink, profileLink } from '../people-route.ts';
import { PEOPLE_CHANGED } from '#app/shared/people-data/people-changed.ts';
import type { PersonRow } from '#app/shared/people-data/person-row.ts';
import { PsCollectionSearchImplService } from '#app/shared/people-data/ps-collection-search-impl-service.ts';
import { UserListService } from '#app/shared/user-list-data/user-list-service.ts';
import { PEOPLE_COLUMNS, withoutLink } from './people-columns.ts';
import { PeopleColumnMessages, PeopleSelectionMessages } from './people-dashboard-messages.ts';
import { NO_FILTERS, type PeopleFilters, toFilterState } from './people-filters.ts';

/**
 * Trimmed, so that a person with only one of the two names gets no stray space in a message.
 */
const nameOf = ({ firstName, lastName }: PersonRow) => `${firstName} ${lastName}`.trim();

/** The people on the dashboard, page by page, with their filters. */
@Service({ autoProvided: false })
export class PeopleDashboardService {
  private readonly search = inject(PsCollectionSearchImplService);
  private readonly sorlaPeopleManager = grpcClient(SorlaPeopleManager);
  private readonly peopleManager = inject(PeopleManagerService);
  private readonly media = inject(MediaService);
  private readonly router = inject(Router);
  private readonly rolesService = inject(RolesService);
  private readonly gradesService = inject(GradesService);
  private readonly userLists = inject(UserListService);

  private readonly failures = inject(FailureService);
  private readonly snackBar = inject(SystemAlertSnackBarService);
  private readonly canEditPerson = injectCanEditPerson();
  private readonly lastOwner = inject(LastOwnerService);

  readonly filters = signal(NO_FILTERS);
  /**
   * Shared by the table and the export, so that both cover the same people.
   */
  private readonly filterState = computed(() => toFilterState(this.filters()));

  readonly roles = computed(() =>
    this.rolesService.roles().map(({ name, roleType }) => ({ label: name, value: roleType })),
  );
  readonly grades = computed(() =>
    this.gradesService.grades().map(grade => ({ label: grade, value: grade })),
  );

  readonly table = createReportTable({
    name: 'people',
    filter: this.filterState,
    sort: { active: 'lastName', direction: 'asc' },
    // The check for mobile comes first, so cards keep the email column even though a medium table
    // drops it.
    columns: () => {
      // In a card, a finger that misses the arrow would leave the page. The "Profile" button leads there.
      if (this.media.isMobileView()) return PEOPLE_COLUMNS.map(withoutLink);
      // The narrowest table has no room for addresses.
      return this.media.breakpoint() === 'medium'
        ? PEOPLE_COLUMNS.filter(({ key }) => key !== 'email')
        : PEOPLE_COLUMNS;
    },
    // The selection uses this same function, so rows and selected people are matched by
    // `personHash` across pages and reloads.
    idOf: ({ personHash }) => personHash,
    // `limit` and `offset` come from the table and are added to the filters. The total number of
    // matches travels back as `pageToken`, so that field holds a count here.
    fetch: async ({ limit, offset, sort }) => {
      const page = { ...this.filterState(), limit, offset };
      const { data, totalSize } = await this.search.fetchPeopleAsStreamItem(page, sort);
      return { items: data, pageToken: totalSize };
    },
    rowActions: () => [
      {
        icon: 'sl-person',
        label: PeopleColumnMessages.COLUMN_PROFILE_TITLE,
        idFn: ({ studentId }) => `people-dashboard-click-view-profile${studentId}`,
        run: ({ personHash }) => this.router.navigate(profileLink(personHash)),
      },
      {
        icon: 'sl-edit',
        label: PeopleColumnMessages.COLUMN_EDIT_TITLE,
        idFn: ({ studentId }) => `people-dashboard-click-edit-${studentId}`,
        isDisabled: ({ role }) => !this.canEditPerson(role),
        run: ({ personHash }) => this.router.navigate(personFormLink(personHash)),
      },
    ],
  });
  /**
   * With `keepsHidden`, people stay selected when they are no longer among the rows. That is why
   * `deselectArchived` has to remove those who are gone.
   */
  readonly selection = createSelection(this.table.rows, this.table.idOf, { keepsHidden: true });

  /**
   * The loader has no parameters, so a change of the filters doesn't run it again. The counts
   * change only on a reload.
   */
  readonly stats = resource({ loader: () => this.fetchStats() });

  constructor() {
    // Roles and grades come from services that may have failed before this one was created. Only a
    // list with an error is requested again.
    for (const options of [this.rolesService, this.gradesService]) {
      if (options.error()) options.reload();
    }
    // Wrapped in an object with `reload`, so that `refreshOn` can treat the selection like the
    // table and the counts. Nobody awaits the promise, so its failure has to be caught here.
    const ticks = { reload: () => void this.deselectArchived().catch(this.failures.report) };
    refreshOn(PEOPLE_CHANGED, this.table, this.stats, ticks);
  }

  /**
   * Filters that the patch leaves out keep their value: `{ grade: '7' }` doesn't touch the role.
   * To clear the grade, pass `null` explicitly.
   */
  updateFilters(patch: Partial<PeopleFilters>): void {
    this.filters.update(filters => ({ ...filters, ...patch }));
  }

  /** People whom the user may not archive are deselected, so that the next try leaves them out. */
  async archiveSelection(): Promise<boolean> {
    const selected = this.selection.selection();
    // One refused person is enough to stop the whole action. The others stay selected, and the
    // user has to start it again without the refused ones.
    const refused = selected.filter(({ role }) => !this.canEditPerson(role));
    if (refused.length) {
      this.selection.deselect(refused);
      this.snackBar.warning(PeopleSelectionMessages.MAY_NOT_ARCHIVE(refused.map(nameOf)));
      return false;
    }
    const hashes = selected.map(({ personHash }) => personHash);
    // Asked before the confirmation, so that the user isn't made to confirm something that can't
    // go ahead.
    if (!(await this.lastOwner.canLeave(hashes))) return false;
    return this.selection.runOnSelection({
      heading: ArchiveMessages.ARCHIVE,
      message: people => ArchiveMessages.WARNING(people.length),
      subMessage: people => ArchiveMessages.NAMES(people.map(nameOf)),
      confirmLabel: ArchiveMessages.ARCHIVE,
      isDestructive: true,
      failure: PeopleSelectionMessages.ARCHIVE_ERROR,
      // On failure, looks up which of the people the backend no longer knows, and replaces the
      // error with one that names them.
      run: people =>
        this.peopleManager
          .archivePeople(people.map(({ personHash }) => personHash))
          .catch(async (error: unknown) => {
            // A colleague may have deleted one of them, and the next try would fail again.
            const gone = await this.deselectArchived(people).catch((reason: unknown) => {
              // A failed lookup counts as "nobody is gone", so that the caller gets the error of
              // the archiving and not that of the lookup.
              this.failures.report(reason);
              return [];
            });
            // By now the people who are archived or gone have been deselected, even if the
            // original error is thrown.
            if (!gone.length || canRetry(error)) throw error;
            this.table.reload();
            // A `ServerError` isn't reported. This one contains names.
            throw new ServerError(PeopleSelectionMessages.GONE(gone.map(nameOf)));
          }),
    });
  }

  /** Adds the selected people to a list. People who could not be added stay selected. */
  async addSelectionToList(listId: number): Promise<{ added: number; refused: number }> {
    const selected = this.selection.selection();
    const hashes = selected.map(({ personHash }) => personHash);
    // The backend's answer decides who counts as added. If 5 people are selected and it returns
    // the hashes of 3 of them, the result is 3 added and 2 refused. If the call fails, the
    // selection stays as it was.
    const members = new Set(await this.userLists.addMembers(listId, hashes));
    const added = selected.filter(({ personHash }) => members.has(personHash));
    this.selection.deselect(added);
    return { added: added.length, refused: selected.length - added.length };
  }

  /**
   * Sends invitations to the selected people who have an address and haven't registered. Only those
   * whose invitation failed stay selected. Rejects if all have failed.
   */
  async inviteSelection(): Promise<{ invited: number; failed: number; areRefused: boolean }> {
    const selected = this.selection.selection();
    const invited = selected.filter(one => !one.registered && one.email);
    // Keyed by `personHash`, so that the failures can be matched with the selection afterwards.
    const errors = new Map<string, unknown>();
    // Each request catches its own error. Otherwise the first failure would reject at once, while
    // other requests were still running.
    await Promise.all(
      invited.map(({ personHash }) =>
        this.peopleManager
          .resendPinEmail(personHash)
          .catch((error: unknown) => errors.set(personHash, error)),
      ),
    );
    // People who were skipped have no error either, so they are deselected too. Of 10 selected
    // people with 4 registered and 1 failed request, 9 are deselected, and the result is 6 invited
    // and 1 failed. This happens before the `throw`, so the selection is right in that case as
    // well.
    this.selection.deselect(selected.filter(({ personHash }) => !errors.has(personHash)));
    const reasons = [...errors.values()];
    // The message may speak of a refusal only if all of them were refused.
    const error = reasons.find(reason => !isTooLate(reason)) ?? reasons[0];
    // If nobody could be invited, both numbers are 0 but `error` is undefined, so the method
    // resolves with `invited: 0` instead of rejecting.
    if (error && errors.size === invited.length) throw error as Error;
    errors.forEach(this.failures.report);
    // `error` is a reason that isn't "too late" if there is one. So after a failure, `areRefused`
    // is true only if `isTooLate` holds for every reason.
    return { invited: invited.length, failed: errors.size, areRefused: isTooLate(error) };
  }

  /**
   * Passes no `limit` or `offset`, so the export isn't tied to the page on display.
   */
  exportPeople(): Promise<void> {
    return this.search.exportPeople(this.filterState(), this.table.sort());
  }

  /**
   * People whom another action has archived or deleted are not visible any more, but would stay
   * selected. Returns those whom the backend no longer knows.
   */
  private async deselectArchived(
    people: readonly PersonRow[] = this.selection.selection(),
  ): Promise<PersonRow[]> {
    // Spares a request on each refresh while nobody is selected.
    if (!people.length) return [];
    const hashes = people.map(({ personHash }) => personHash);
    const found = await this.peopleManager.readSimplePeople(hashes);
    // Archived people are still found but don't count as present. If one person is archived and
    // another unknown, both are deselected, but only the unknown one is returned.
    const present = new Set(found.filter(one => !one.archived).map(one => one.personHash));
    this.selection.deselect(people.filter(({ personHash }) => !present.has(personHash)));
    const known = new Set(found.map(({ personHash }) => personHash));
    return people.filter(({ personHash }) => !known.has(personHash));
  }

  private async fetchStats() {
    const { primaryStatFilter } = await this.sorlaPeopleManager.getInfo({});
    // The entries are told apart by position alone: registered first, then unregistered. A missing
    // one counts as 0, and with 30 and 12 the total is 42.
    const [registered = 0, unregistered = 0] = primaryStatFilter.map(
      stat => toStatFilterEntry(stat, true).total,
    );
    return { total: registered + unregistered, registered, unregistered };
  }
}
