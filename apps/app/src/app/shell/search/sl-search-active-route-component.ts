import { Component, input, output } from '@angular/core';
import { SlNavsearchComponent } from '#ui/search-field/sl-navsearch-component.ts';
import { GlobalSearchConfig } from './global-search-config.ts';

/**
 * The search field of a page that filters its own list. The header's search would cover that list.
 */
@Component({
  selector: 'sl-search-active-route',
  imports: [SlNavsearchComponent],
  template: `
    <sl-navsearch
      [placeholder]="searchPlaceholder() || config.INPUT_LABEL"
      [pause]="config.DEBOUNCE"
      (onSearch)="searchQueryChange.emit($event.trim())"
    />
  `,
  styles: ':host { display: block; }',
  host: { role: 'search' },
})
export class SlSearchActiveRouteComponent {
  readonly searchPlaceholder = input('');
  /** Emits when typing pauses. */
  readonly searchQueryChange = output<string>();

  protected readonly config = GlobalSearchConfig;
}
