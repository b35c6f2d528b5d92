import { Component, inject, input } from '@angular/core';
import { GlobalSearchService } from '#app/shell/search/global-search-service.ts';
import { SlSearchContentComponent } from './components/sl-search-content-component.ts';

/** The results of the header's search in the whole Sorla. */
@Component({
  selector: 'sl-content-search-results',
  imports: [SlSearchContentComponent],
  template: `
    @if (query().trim()) {
      <sl-search-content [query]="query()" [noResultsText]="noResults().title" />
    } @else {
      <p>{{ description() }}</p>
    }
  `,
  styles: `
    p {
      margin: 1.5rem 0;
      color: var(--sl-text-muted);
      text-align: center;
    }
  `,
})
export default class ContentSearchResultsComponent {
  /** The texts of the search scope. Set by the route's data. */
  readonly description = input.required<string>();
  readonly noResults = input.required<{ readonly title: string }>();

  protected readonly query = inject(GlobalSearchService).value;
}
