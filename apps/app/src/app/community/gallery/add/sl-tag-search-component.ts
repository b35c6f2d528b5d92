/*
 * Lets the user search for tags and collects the picked ones in the form value. The typed text
 * flows from `term` through a pause into `found`, which calls the `search` function supplied by
 * the parent. What is already chosen is taken out of the results before they are offered. Picking
 * and removing replace the value with a new array, which updates both the chosen tags and the
 * options.
 */
import {
  Component,
  computed,
  debounced,
  input,
  model,
  resource,
  signal,
  viewChild,
} from '@angular/core';
import type { FormSelectOption } from '#ui/select/form-select-option.ts';
import { OptionListComponent } from '#ui/select/option-list-component.ts';
import { SelectFieldComponent } from '#ui/select/select-field-component.ts';
import { SelectFloatingLabelBase } from '#ui/select/select-floating-label-base.ts';
import { SlBottomSheetComponent } from '#ui/sheet/sl-bottom-sheet-component.ts';
import { AddPhotoMessages } from '../gallery-messages.ts';

/**
 * `hash` is the identity: choosing, removing and hiding options compare nothing else.
 */
export interface TagOption {
  readonly hash: string;
  readonly name: string;
  readonly imageUrl?: string | undefined;
  /** Tells apart options of the same name, in the list only. */
  readonly contextLabel?: string | undefined;
}

/**
 * In milliseconds. Typing again within this time postpones the search, so a quickly typed word
 * leads to one call.
 */
const PAUSE = 400;

/** Searches for tags and selects them. */
@Component({
  selector: 'sl-tag-search',
  imports: [OptionListComponent, SelectFieldComponent, SlBottomSheetComponent],
  template: `
    <sl-select-field
      icon="search"
      [select]="this"
      [chosen]="chosen()"
      [multiple]="true"
      [selectedItemsToShow]="chosen().length"
      (removed)="remove($event.value)"
      (closed)="term.set('')"
    >
      <ng-template #panel>
        <sl-bottom-sheet [title]="placeholder()">
          <sl-option-list
            [listId]="listId"
            [label]="placeholder()"
            [options]="offered()"
            [isSelected]="isSelected"
            [searchable]="true"
            [filter]="false"
            [searchPlaceholder]="messages.SEARCH"
            [notFoundText]="term().trim() ? messages.NO_RESULTS : messages.SEARCH"
            [loading]="settled.isLoading() || found.isLoading()"
            [error]="found.error()"
            [(term)]="term"
            (retried)="found.reload()"
            (picked)="pick($event.value)"
          />
        </sl-bottom-sheet>
      </ng-template>
    </sl-select-field>
  `,
  styles: `
    :host {
      display: block;
      min-width: 0;
    }
  `,
})
export class SlTagSearchComponent extends SelectFloatingLabelBase<readonly TagOption[]> {
  override readonly value = model<readonly TagOption[]>([]);
  /** Returns the options for the typed text, which may be empty. */
  readonly search = input.required<(text: string) => Promise<readonly TagOption[]>>();

  protected readonly messages = AddPhotoMessages;
  protected readonly term = signal('');
  protected readonly settled = debounced(this.term, PAUSE);
  /**
   * Empty text is still a valid parameter, so the search also runs before anything is typed and
   * can offer suggestions. Only the text triggers a new search; the `search` input is read inside
   * the loader, which isn't tracked.
   */
  protected readonly found = resource({
    params: () => this.settled.value().trim(),
    loader: ({ params }) => this.search()(params),
  });
  protected readonly chosen = computed(() => this.value().map(toOption));
  /**
   * With results a, b and c and b already chosen, it offers a and c. Removing b from the value
   * brings it back without a new search.
   */
  protected readonly offered = computed(() => {
    const chosen = new Set(this.value().map(({ hash }) => hash));
    // Reading the value of a failed resource throws, so `hasValue` has to be asked first. The list
    // is empty until there are results.
    const found = this.found.hasValue() ? this.found.value() : [];
    return found.filter(({ hash }) => !chosen.has(hash)).map(toOption);
  });
  /**
   * Chosen tags are never among the offered ones, so no option in the list can be selected.
   */
  protected readonly isSelected = (): boolean => false;

  private readonly field = viewChild.required(SelectFieldComponent);

  /**
   * Needs no check for duplicates, because only tags that aren't chosen yet are offered. The new
   * tag goes to the end, and the panel closes after each pick.
   */
  protected pick(tag: TagOption): void {
    this.field().close();
    this.value.set([...this.value(), tag]);
  }

  protected remove({ hash }: TagOption): void {
    // Filters by hash rather than by object, since a later search returns new objects for the same
    // tag.
    this.value.set(this.value().filter(tag => tag.hash !== hash));
  }
}

/**
 * Leaves out `picture` altogether if the image address is empty or undefined.
 */
const toOption = (tag: TagOption): FormSelectOption<TagOption> => ({
  label: tag.name,
  value: tag,
  contextLabel: tag.contextLabel,
  ...(tag.imageUrl && { picture: tag.imageUrl }),
});
