import { Service } from '@angular/core';
import { debounce, form } from '@angular/forms/signals';
import { noLongerThan } from '#ui/form/no-longer-than.ts';
import { sessionSignal } from '#app/session/session-key.ts';
import { emptyFilters } from './dashboard-filters.ts';

/**
 * The dashboard's filters. They are kept when the page closes, until the user signs out or changes
 * the Sorla.
 */
@Service()
export class SorlaDashboardFiltersService {
  readonly filters = sessionSignal(emptyFilters);
  readonly fields = form(this.filters, path => {
    debounce(path.searchQuery, 250);
    noLongerThan(path.searchQuery, 40);
  });

  clearFilters(): void {
    this.fields().reset(emptyFilters());
  }
}
