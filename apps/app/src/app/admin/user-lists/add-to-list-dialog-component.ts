/*
 * Lets the user pick a user list in a dialog and returns the chosen record. The store loads the
 * lists, computed signals narrow and sort them into options, and the selected ID decides whether
 * the confirming button carries a result. The dialog has its own store, so its loading state is
 * separate from that of the page behind it.
 */
import { Component, computed, inject, resource, signal } from '@angular/core';
import { type DialogAction, DialogFrameComponent } from '#ui/dialog/dialog-frame-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import type { UserListRecord } from '#app/shared/user-list-data/user-list-record.ts';
import { sortLists } from './user-list-filters.ts';
import { AddToListMessages as messages } from './user-list-messages.ts';
import { UserListStore } from './user-list-store.ts';

/** Asks for one of the user lists that the user may add people to, and closes with it. */
@Component({
  selector: 'sl-add-to-list-dialog',
  imports: [DialogFrameComponent, FormSelectComponent, SlLoadStatusComponent],
  providers: [UserListStore],
  template: `
    <sl-dialog-frame [heading]="messages.TITLE" [actions]="actions()">
      <sl-load-status [source]="loading" [failed]="messages.LOAD_ERROR" />
      @if (options().length) {
        <sl-form-select
          searchable
          [placeholder]="messages.LIST"
          [options]="options()"
          [(value)]="chosenId"
        />
      } @else if (loading.status() === 'resolved') {
        <p>{{ messages.NO_LISTS }}</p>
      }
    </sl-dialog-frame>
  `,
  styles: `
    sl-form-select {
      margin-top: 0.75rem;
    }
  `,
})
export class AddToListDialogComponent {
  private readonly store = inject(UserListStore);
  protected readonly messages = messages;
  /**
   * Starts loading when the dialog is created. The lists are read from the store; this resource
   * serves for the status and the error.
   */
  protected readonly loading = resource({ loader: () => this.store.load() });

  /** Lists from the SIS are left out, because the SIS decides who is on them. */
  private readonly lists = computed(() =>
    sortLists(this.store.lists()).filter(
      list => list.active && !list.isSIS && this.store.canEditList(list),
    ),
  );
  protected readonly options = computed(() =>
    this.lists().map(({ id, title }) => ({ value: id, label: title })),
  );
  /**
   * Null until the user chooses.
   */
  protected readonly chosenId = signal<number | null>(null);
  protected readonly actions = computed((): DialogAction<UserListRecord>[] => {
    // Looked up among the permitted lists, so an ID that is no longer offered counts as no choice.
    const list = this.lists().find(({ id }) => id === this.chosenId());
    // Cancel carries no result. Add is disabled and has none until a list is found, because
    // spreading undefined adds nothing.
    return [
      { label: messages.CANCEL, variant: 'text' },
      { label: messages.ADD, disabled: !list, ...(list && { result: list }) },
    ];
  });
}
