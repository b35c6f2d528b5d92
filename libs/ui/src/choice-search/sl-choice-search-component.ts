import { Component, computed, input, model } from '@angular/core';
import { SlNavsearchComponent } from '../search-field/sl-navsearch-component.ts';
import { FormSelectMessages } from '../select/form-select-messages.ts';
import { SEARCH_FROM, optionFilter } from '../select/option-filter.ts';

/**
 * Searches choices that the page itself shows, such as tiles. The page shows those in `found`. The
 * search appears for as many choices as in a select.
 */
@Component({
  selector: 'sl-choice-search',
  imports: [SlNavsearchComponent],
  template: `
    @if (isOffered()) {
      <sl-navsearch [(value)]="term" />
      @if (!found().length) {
        <p role="status">{{ messages.NO_RESULTS }}</p>
      }
    }
  `,
  styles: `
    :host {
      display: block;
    }
    :host(:empty) {
      display: none;
    }
    sl-navsearch {
      width: 100%;
    }
    p {
      margin: 0.75rem 0 0;
      color: var(--sl-text-muted);
    }
  `,
})
export class SlChoiceSearchComponent<T extends { readonly name: string }> {
  readonly choices = input.required<readonly T[]>();
  readonly term = model('');

  protected readonly messages = FormSelectMessages;
  protected readonly isOffered = computed(() => this.choices().length >= SEARCH_FROM);
  private readonly find = computed(() =>
    optionFilter(this.choices().map(choice => ({ label: choice.name, value: choice }))),
  );
  readonly found = computed(() =>
    this.isOffered() ? this.find()(this.term()).map(({ value }) => value) : this.choices(),
  );
}
