/*
 * Turns the chosen lists in the store into options for the list filter, and writes each change
 * back as a new `listFilter` preference, so the component keeps no copy of its own. It also
 * derives from the store whether students can be selected and how the button for a random one is
 * labelled.
 */
import { Component, computed, inject } from '@angular/core';
import { SlChipComponent } from '#ui/chip/sl-chip-component.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { MediaService } from '#ui/media/media-service.ts';
import { UserListFilterComponent } from '#ui/user-list/user-list-filter-component.ts';
import { MyClassMessages as Messages } from '../my-class-messages.ts';
import { MyClassStore } from '../state/my-class-store.ts';
import type { MyClassList } from '../state/my-class-types.ts';
import { injectListCategories, tagOf, toListOption } from './list-categories.ts';
import { MyClassSettingsComponent } from './my-class-settings-component.ts';

/** Chooses the lists, finds students by name, and selects all of them or a random one. */
@Component({
  selector: 'sl-tt-filters',
  imports: [
    FormTextInputComponent,
    MyClassSettingsComponent,
    SlChipComponent,
    SlIconComponent,
    UserListFilterComponent,
  ],
  templateUrl: './my-class-filters-component.html',
  styleUrl: './my-class-filters-component.css',
})
export class MyClassFiltersComponent {
  protected readonly store = inject(MyClassStore);
  private readonly isMobileView = inject(MediaService).isMobileView;

  protected readonly messages = Messages;
  /**
   * The outer call runs once, while injection is possible, and returns the function that the
   * `computed` then evaluates.
   */
  protected readonly categories = computed(injectListCategories());
  protected readonly lists = computed(() =>
    this.store.lists().map(list => ({ ...toListOption(list), tag: tagOf(list) })),
  );
  protected readonly placeholder = computed(() => {
    const { length } = this.lists();
    return length ? Messages.CHOSEN_LISTS(length) : Messages.FORM_LABEL_LIST;
  });

  protected readonly isRandomizing = computed(() => this.store.formState() === 'randomizing');
  /**
   * False while the store is locked, and also if no student without a hall pass is left.
   */
  protected readonly canSelect = computed(
    () => !this.store.isLocked() && this.store.studentsWithoutHallpass().length > 0,
  );
  /**
   * A running choice takes precedence over the label for the window's size.
   */
  protected readonly randomLabel = computed(() => {
    if (this.isRandomizing()) return Messages.FORM_LABEL_SELECT_RANDOMIZING;
    return this.isMobileView()
      ? Messages.FORM_LABEL_SELECT_RANDOM_MOBILE
      : Messages.FORM_LABEL_SELECT_RANDOM_DESKTOP;
  });

  /**
   * The value arrives untyped and may be null or undefined, which is stored as an empty choice.
   */
  protected userListChanged(lists: unknown): void {
    this.store.setPreferences({ listFilter: (lists ?? []) as readonly MyClassList[] });
  }

  /**
   * Removes by position, which works because `lists` keeps the order of the store. Index 1 turns
   * A, B, C into A, C.
   */
  protected removeFilter(index: number): void {
    this.userListChanged(this.store.lists().filter((_, at) => at !== index));
  }
}
