/*
 * Lets the user search for people and toggle them in a list, while the selection stays local.
 * Typed text goes through `searchPeople`, and its results are listed after the people already
 * selected. `pick` changes only `picked`; the streams in `done` and `clearSelection` decide when
 * `selectionChange` emits.
 */
import {
  Component,
  booleanAttribute,
  computed,
  input,
  linkedSignal,
  output,
  signal,
} from '@angular/core';
import type { Observable } from 'rxjs';
import type { FormSelectOption } from '../select/form-select-option.ts';
import { OptionListComponent } from '../select/option-list-component.ts';
import { onEvent } from '../select/on-event.ts';
import type { FoundPerson } from '../source/people-search.ts';
import { MultiPersonSearchMessages } from './multi-person-search-messages.ts';
import { namePeople, searchPeople, toPersonOption } from './people-search.ts';

/**
 * Milliseconds without typing before a search starts.
 */
const SEARCH_WAIT = 300;

/**
 * Selects people inside a sheet, which asks for the selection when the user has finished. The
 * selected people stand above the results.
 */
@Component({
  selector: 'sl-filters-form-person-search',
  imports: [OptionListComponent],
  template: `
    <sl-option-list
      [options]="shown()"
      [isSelected]="isSelected"
      [multiple]="multiple()"
      [searchable]="true"
      [filter]="false"
      [notFoundText]="text() === undefined ? messages.LABEL : messages.NO_RESULTS"
      [loading]="search.isLoading()"
      [error]="search.error()"
      [term]="text() ?? ''"
      (termChange)="text.set($event)"
      (retried)="search.retry()"
      (picked)="pick($event)"
    />
  `,
  styles: `
    :host {
      display: contents;
    }
    sl-option-list {
      flex: 1;
    }
  `,
})
export class FiltersFormPersonSearchComponent {
  readonly multiple = input(true, { transform: booleanAttribute });
  readonly selected = input<readonly FoundPerson[]>();
  /** Emits when the selection should be reported. */
  readonly done = input<Observable<unknown>>();
  /** Emits when the selection should be cleared. */
  readonly clearSelection = input<Observable<unknown>>();

  /**
   * Null means that the selection was cleared; `done` with nobody selected emits an empty list.
   */
  readonly selectionChange = output<readonly FormSelectOption<FoundPerson>[] | null>();

  protected readonly messages = MultiPersonSearchMessages;
  /** Undefined until the user types. */
  protected readonly text = signal<string | undefined>(undefined);
  protected readonly search = searchPeople(this.text, SEARCH_WAIT);

  /**
   * A writable copy of the input. A new `selected` value replaces what the user has picked so far.
   */
  private readonly picked = linkedSignal(() => this.selected() ?? []);
  private readonly selection = namePeople(this.picked);
  /**
   * Compares hashes, because the same person can arrive as different objects from the parent, the
   * search and the fetched details.
   */
  protected readonly isSelected = ({ value }: FormSelectOption<FoundPerson>): boolean =>
    this.selection().some(option => option.value.hash === value.hash);
  protected readonly shown = computed(() => [
    ...this.selection(),
    ...this.search
      .people()
      .map(toPersonOption)
      .filter(option => !this.isSelected(option)),
  ]);

  constructor() {
    // Inputs have no values yet in the constructor, so the signal itself is passed.
    onEvent(this.done, () => this.selectionChange.emit(this.selection()));
    onEvent(this.clearSelection, () => {
      this.picked.set([]);
      this.selectionChange.emit(null);
    });
  }

  protected pick(option: FormSelectOption<FoundPerson>): void {
    // Taken from `selection` rather than `picked`, so that names already fetched are kept and
    // needn't be loaded again.
    const others = this.selection()
      .map(({ value }) => value)
      .filter(({ hash }) => hash !== option.value.hash);
    // Picking a selected person again removes them. Otherwise the person is added at the end, or
    // replaces the selection if only one is allowed.
    if (this.isSelected(option)) this.picked.set(others);
    else this.picked.set(this.multiple() ? [...others, option.value] : [option.value]);
  }
}
