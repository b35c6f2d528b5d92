/*
 * Shows one membership list in a modal overlay and, for a no-party group, lets the user create,
 * rename or delete it. `list` holds the row as loaded, or the type's defaults for a new one, while
 * `name` holds the text being typed. Comparing the two decides the button's label and whether
 * `submit` writes anything. Creating, renaming and deleting run through `calls`, and the overlay
 * closes inside the task that is run, hence only after the service call has succeeded.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { FormField, form, maxLength } from '@angular/forms/signals';
import { MembershipListService } from '#app/shared/membership-list/membership-list-service.ts';
import type { MembershipListRow } from '#app/shared/membership-list/membership-list-row.ts';
import { MembershipListTableComponent } from '#app/shared/membership-list/components/membership-list-table-component.ts';
import { MembershipListType } from '#domain/membership-list/membership-list-type.ts';
import { MembershipListTypeConfigs } from '#domain/membership-list/membership-list-type-configs.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { injectAskToDelete } from '#ui/dialog/inject-ask-to-delete.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { requiredText } from '#ui/form/required-text.ts';
import { MODAL_OVERLAY_DATA, ModalOverlayActionType } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayRef } from '#ui/overlay/modal-overlay-ref.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import {
  HpmRestrictionsEditMessages as Messages,
  HpmRestrictionsMessages,
} from './hpm-restrictions-messages.ts';

const { CLOSE, CREATE, DELETE, ESCAPE, SUBMIT } = ModalOverlayActionType;

/** A restriction list with its members. Only no-party groups can be renamed or deleted. */
@Component({
  selector: 'sl-hpm-restrictions-edit',
  imports: [
    FormField,
    FormTextInputComponent,
    MembershipListTableComponent,
    SlBtnComponent,
    SlOverlayPrimaryComponent,
  ],
  templateUrl: './hpm-restrictions-edit-component.html',
  styleUrl: '../hpm-form.css',
  styles: `
    [variant='destructive'] {
      margin-right: auto;
    }
  `,
})
export class HpmRestrictionsEditComponent {
  private readonly askToDelete = injectAskToDelete();
  private readonly failures = inject(FailureService);
  private readonly lists = inject(MembershipListService);
  private readonly overlay = inject(ModalOverlayRef);
  /** `listId` is undefined for a new list. */
  private readonly data = inject(MODAL_OVERLAY_DATA) as {
    listType: MembershipListType;
    listId?: number;
  };

  protected readonly calls = injectCallRunner();
  protected readonly messages = Messages;
  protected readonly isNoParty = this.data.listType === MembershipListType.NO_PARTY;
  /**
   * The defaults of the list's type. They fill a new list, and their name also serves as the kind
   * of list in the title for editing.
   */
  private readonly blank = MembershipListTypeConfigs[this.data.listType].defaultConfig;

  /**
   * A new list has nothing to load, so its form is ready at once.
   */
  protected readonly isLoading = signal(!!this.data.listId);
  protected readonly list = signal<MembershipListRow>({
    ...this.blank,
    listType: this.data.listType,
  });
  /**
   * The name has a signal of its own, so typing leaves `list` untouched and `isRenamed` still has
   * the stored name to compare with.
   */
  protected readonly name = form(signal(this.list().name ?? ''), path => {
    requiredText(path);
    maxLength(path, 65);
  });
  /**
   * The id is missing until `load` has set the list, so the type is taken from the overlay's data,
   * which is known from the start.
   */
  protected readonly entries = computed(() => [{ id: this.list().id, type: this.data.listType }]);
  protected readonly title = computed(() =>
    this.list().id ? Messages.MODAL_TITLE_EDIT(this.blank.name ?? '') : Messages.MODAL_TITLE,
  );
  protected readonly isRenamed = computed(() => this.name().value() !== this.list().name);
  /**
   * Tells the user what `submit` will do. For a stored 'East wing', typing 'West wing' gives
   * "Save", and typing 'East wing' again gives "Close".
   */
  protected readonly submitLabel = computed(() => {
    if (!this.list().id) return Messages.BUTTON_LABEL_CREATE;
    return this.isRenamed() ? Messages.BUTTON_LABEL_SAVE : Messages.BUTTON_LABEL_CLOSE;
  });

  constructor() {
    if (this.data.listId) void this.load(this.data.listId);
  }

  protected async submit(): Promise<void> {
    const list = this.list();
    // Nothing to write: the type cannot be renamed, or the stored group still has its name. This
    // comes before the validity check, so such a list can be closed whatever the form's state.
    if (!this.isNoParty || (list.id && !this.isRenamed())) {
      this.overlay.close(CLOSE);
      return;
    }
    // The second condition keeps a double click from storing the list twice.
    if (this.name().invalid() || this.calls.isRunning()) return;
    const save = async () => {
      // Reads a stored list again right before writing, so the update carries its fields as they
      // are now and not as they were when the editor opened. Only the name is replaced. A new list
      // is sent with the type's defaults.
      const stored = list.id ? await this.lists.getMembershipList(list.id) : list;
      await this.lists.updateMembershipList({ ...stored, name: this.name().value() });
      // Skipped when one of the calls above throws, so after a failure the editor stays open with
      // the typed name.
      this.overlay.close(list.id ? SUBMIT : CREATE);
    };
    const { SNACK_CREATE_SUCCESS, SNACK_UPDATE_SUCCESS } = HpmRestrictionsMessages;
    await this.calls.run(save, {
      succeeded: list.id ? SNACK_UPDATE_SUCCESS : SNACK_CREATE_SUCCESS,
      failed: list.id ? Messages.SNACK_UPDATE_FAIL : Messages.SNACK_CREATE_FAIL,
    });
  }

  /**
   * A list without an id exists only in this editor, so the user is asked about discarding it, and
   * closing the overlay is enough. A stored list is deleted first, and the overlay closes with
   * `DELETE` only if that succeeded.
   */
  protected async deleteList(): Promise<void> {
    const { id } = this.list();
    const question = id ? Messages.DELETE_QUESTION : Messages.DISCARD_QUESTION;
    if (!(await this.askToDelete(question, Messages.BUTTON_LABEL_DELETE))) return;
    if (!id) {
      this.overlay.close(CLOSE);
      return;
    }
    const remove = async () => {
      await this.lists.deleteMembershipList(id);
      this.overlay.close(DELETE);
    };
    await this.calls.run(remove, {
      succeeded: HpmRestrictionsMessages.SNACK_DELETE_SUCCESS,
      failed: Messages.SNACK_UPDATE_FAIL,
    });
  }

  /**
   * Sets the list and the name to the same value, so the editor starts as not renamed. `isLoading`
   * is cleared last, when both are in place. On failure it stays true, because the overlay closes
   * and there is no list to show.
   */
  private async load(listId: number): Promise<void> {
    try {
      const list = await this.lists.getMembershipList(listId);
      this.list.set(list);
      this.name().value.set(list.name);
      this.isLoading.set(false);
    } catch (error) {
      this.failures.show(Messages.ERROR_OPENING_MODAL, error);
      this.overlay.close(ESCAPE);
    }
  }
}
