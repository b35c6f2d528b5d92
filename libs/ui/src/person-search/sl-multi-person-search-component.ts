/*
 * A field whose value is a list of person hashes, with a search to add people. The typed term
 * becomes a query once it is long enough, and `searchPeople` finds people for it. Picking and
 * removing both go through `choose`, which updates the known people, the value and the output
 * together. For hashes set from outside, `namePeople` fetches the names.
 */
import {
  Component,
  booleanAttribute,
  computed,
  input,
  model,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { OptionListComponent } from '../select/option-list-component.ts';
import { SelectFieldComponent } from '../select/select-field-component.ts';
import { SelectFloatingLabelBase } from '../select/select-floating-label-base.ts';
import type { FoundPerson } from '../source/people-search.ts';
import { SlBottomSheetComponent } from '../sheet/sl-bottom-sheet-component.ts';
import { MultiPersonSearchMessages } from './multi-person-search-messages.ts';
import { namePeople, searchPeople, toPersonOption, toUnnamedPerson } from './people-search.ts';

const SEARCH_FROM = 3;
/**
 * Milliseconds without typing before a search starts.
 */
const SEARCH_WAIT = 800;

/** Selects people by name, ID number or e-mail address. Its value is the list of their hashes. */
@Component({
  selector: 'sl-multi-person-search',
  imports: [OptionListComponent, SelectFieldComponent, SlBottomSheetComponent],
  templateUrl: './sl-multi-person-search-component.html',
  styles: `
    :host {
      display: block;
      min-width: 0;
    }
  `,
})
export class SlMultiPersonSearchComponent extends SelectFloatingLabelBase<readonly string[]> {
  override readonly value = model<readonly string[]>([]);
  override readonly placeholder = input<string>(MultiPersonSearchMessages.LABEL);
  readonly multiple = input(true, { transform: booleanAttribute });

  /** Emits the selected people, or the one person if only one can be selected. */
  readonly selectionChanged = output<readonly FoundPerson[] | FoundPerson | undefined>();

  protected readonly messages = MultiPersonSearchMessages;
  protected readonly term = signal('');
  /**
   * Spaces around the term don't count: ' li ' has two characters and gives undefined, which also
   * hides earlier results at once.
   */
  protected readonly query = computed(() => {
    const term = this.term().trim();
    return term.length >= SEARCH_FROM ? term : undefined;
  });
  protected readonly search = searchPeople(this.query, SEARCH_WAIT);

  /**
   * Details of the people last chosen here. `value` decides who is selected; entries whose hash it
   * lacks are ignored.
   */
  private readonly picked = signal<readonly FoundPerson[]>([]);
  /** For people who were selected elsewhere, only the hashes are known. */
  protected readonly chosen = namePeople(() =>
    this.value().map(
      hash => this.picked().find(person => person.hash === hash) ?? toUnnamedPerson(hash),
    ),
  );
  /**
   * Has an entry for each hash in `value`, placeholders included, so changing this list loses
   * nobody whose name is missing.
   */
  private readonly people = computed(() => this.chosen().map(({ value }) => value));
  /**
   * Leaves out selected people, so a pick can't add a hash twice.
   */
  protected readonly offered = computed(() =>
    this.search
      .people()
      .filter(({ hash }) => !this.value().includes(hash))
      .map(toPersonOption),
  );
  protected readonly isSelected = (): boolean => false;

  /**
   * Exists only after the first rendering; `focus` and `open` throw before that.
   */
  private readonly field = viewChild.required(SelectFieldComponent);

  focus(): void {
    this.field().focus();
  }

  open(): void {
    this.field().open();
  }

  removePerson(hash: string): void {
    this.choose(this.people().filter(person => person.hash !== hash));
  }

  protected pick(person: FoundPerson): void {
    this.field().close();
    this.choose(this.multiple() ? [...this.people(), person] : [person]);
  }

  private choose(people: readonly FoundPerson[]): void {
    this.picked.set(people);
    // Notifies listeners at once, so `picked` is set before it.
    this.value.set(people.map(({ hash }) => hash));
    // With single selection, removing the person emits undefined.
    this.selectionChanged.emit(this.multiple() ? people : people[0]);
  }
}
