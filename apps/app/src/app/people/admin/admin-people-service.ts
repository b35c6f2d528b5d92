/*
 * Loads the figures of the admin people page and derives the filters from them. One call fills
 * info; the entries, the count, the active filters, the stream filter and the slices are computed
 * from it in turn. Created, updated or archived people make it load again.
 */
import { Service, computed, inject, linkedSignal, resource, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Actions, ofType } from '@ngrx/effects';
import { ExportPeopleRequest_FilterRegistered } from '#generated/people';
import { SorlaPeopleManager } from '#generated/services/sorla_people_manager';
import { grpcClient } from '#wire/client';
import { saveExport } from '#wire/export';
import { AppActions } from '../../session/index.ts';
import {
  type StatFilterEntry,
  toExportFilter,
  toListFilter,
  toSlices,
  toStatFilterEntry,
  toggleFilter,
  totalLast,
} from './stat-filter.ts';

/** The figures of the admin people page, and the list that they filter. */
@Service({ autoProvided: false })
export class AdminPeopleService {
  /** Its calls stream the list. */
  readonly client = grpcClient(SorlaPeopleManager);

  readonly info = resource({ loader: () => this.fetchInfo() });
  /**
   * hasValue is asked first because reading the value of a failed resource throws. Without a value
   * the list is empty.
   */
  readonly primaryStatFilters = computed(() =>
    this.info.hasValue() ? this.info.value().primary : [],
  );
  readonly secondaryStatFilters = computed(() =>
    this.info.hasValue() ? this.info.value().roles : [],
  );
  /** Those who would get another invitation. */
  readonly unregisteredCount = computed(() =>
    this.info.hasValue() ? this.info.value().unregisteredCount : 0,
  );

  readonly searchText = signal('');
  /** At first those who have registered. */
  readonly active = linkedSignal<readonly StatFilterEntry[], readonly StatFilterEntry[]>({
    source: this.primaryStatFilters,
    // Takes the first primary entry, or none while there are no figures. It runs again when a
    // reload brings a new list, which replaces the filters chosen by toggleFilter.
    computation: entries => entries.slice(0, 1),
  });
  readonly streamFilter = computed(() => toListFilter(this.active(), this.searchText()));
  readonly slices = computed(() => toSlices(this.secondaryStatFilters(), this.active()));

  constructor() {
    const { peopleCreated, peopleUpdated, peopleArchived } = AppActions;
    // takeUntilDestroyed needs an injection context, which the constructor gives, and ends the
    // subscription with the service.
    inject(Actions)
      .pipe(ofType(peopleCreated, peopleUpdated, peopleArchived), takeUntilDestroyed())
      .subscribe(() => this.info.reload());
  }

  toggleFilter(entry: StatFilterEntry): void {
    this.active.update(active => toggleFilter(active, entry));
  }

  /**
   * Exports by the active filters only; the search text isn't passed on.
   */
  exportPeople(): Promise<void> {
    const { registered, roleTypes } = toExportFilter(this.active());
    const { EVERYONE, REGISTERED, NOT_REGISTERED } = ExportPeopleRequest_FilterRegistered;
    // An undefined registered would count as false here, so it is checked separately below and
    // becomes EVERYONE.
    const wanted = registered ? REGISTERED : NOT_REGISTERED;
    return saveExport(
      this.client.exportPeople({
        registered: registered === undefined ? EVERYONE : wanted,
        roleTypeFilter: roleTypes,
      }),
    );
  }

  /**
   * The flag marks primary entries with true and role entries with false.
   */
  private async fetchInfo() {
    const info = await this.client.getInfo({});
    return {
      primary: info.primaryStatFilter.map(stat => toStatFilterEntry(stat, true)),
      roles: totalLast(info.secondaryStatFilter.map(stat => toStatFilterEntry(stat, false))),
      unregisteredCount: info.unregisteredCount,
    };
  }
}
