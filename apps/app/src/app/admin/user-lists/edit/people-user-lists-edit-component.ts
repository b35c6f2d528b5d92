/*
 * Edits a user list in an overlay, together with the people who manage it. Title, ID, location and
 * switches live in a form signal, while the managers are a separate membership list known here
 * only by its ID. The CRUD form loads a record into both, and saving merges them again. For an
 * existing list a change of managers is saved at once; for a new one it waits for the creation.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { FormField, disabled, form, readonly } from '@angular/forms/signals';
import { Code } from '@connectrpc/connect';
import type { MembershipListRecord } from '#domain/membership-list/membership-list-record.ts';
import { MembershipListType } from '#domain/membership-list/membership-list-type.ts';
import type { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import { SlCrudFormActionsComponent } from '#ui/crud-form/sl-crud-form-actions-component.ts';
import { createCrudForm } from '#ui/crud-form/create-crud-form.ts';
import { injectOverlayOutcome } from '#ui/crud-form/inject-overlay-outcome.ts';
import { injectAskToDelete } from '#ui/dialog/inject-ask-to-delete.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { refuseField } from '#ui/form/refuse-field.ts';
import { requiredText } from '#ui/form/required-text.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { MODAL_OVERLAY_DATA } from '#ui/overlay/modal-overlay-config.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { FormToggleComponent } from '#ui/toggle/form-toggle-component.ts';
import { GrpcError } from '#wire/client/grpc-error.ts';
import { MembershipListTableComponent } from '#app/shared/membership-list/components/membership-list-table-component.ts';
import type { UserListRecord } from '#app/shared/user-list-data/user-list-record.ts';
import { ownerOf } from '../user-list-filters.ts';
import { UserListEditMessages as messages } from '../user-list-messages.ts';
import { UserListStore } from '../user-list-store.ts';

/**
 * Used for a new list and as the shape of the form. The managers' list ID is left out, because no
 * form field edits it.
 */
const BLANK = {
  title: '',
  uuid: '',
  location: '',
  public: false,
  isHomeroom: false,
};

/** People with these roles can't open lists, so they can't manage one. */
const NO_MANAGERS: readonly SorlaRoleType[] = [
  'STUDENT',
  'STUDENT_LEADER',
  'READ_ONLY',
  'PARENT',
  'ATTENDEE',
  'KIOSK',
];

/** Creates, changes or deletes a user list. It receives the `id` of an existing one. */
@Component({
  selector: 'sl-people-userlists-edit',
  imports: [
    FormField,
    FormTextInputComponent,
    FormToggleComponent,
    MembershipListTableComponent,
    SlCrudFormActionsComponent,
    SlLoadStatusComponent,
    SlOverlayPrimaryComponent,
  ],
  templateUrl: './people-user-lists-edit-component.html',
})
export class PeopleUserListsEditComponent {
  private readonly askToDelete = injectAskToDelete();
  protected readonly ulStore = inject(UserListStore);
  /**
   * Null and undefined both mean a new list, and the rest of the class tests for that.
   */
  protected readonly id = inject<{ id: number | null }>(MODAL_OVERLAY_DATA).id ?? undefined;
  private readonly failures = inject(FailureService);

  protected readonly messages = messages;
  protected readonly excludedRoles = NO_MANAGERS;
  protected readonly ownerOf = ownerOf;
  protected readonly fields = signal(BLANK);
  /**
   * The conditions below mention the CRUD form, which is assigned later. That works because they
   * are evaluated lazily, and their declared return types keep the type inference from going in
   * circles.
   */
  protected readonly listForm = form(this.fields, list => {
    requiredText(list.title);
    // The ID connects a list with the SIS. Only administrators can change it, and only for lists
    // that don't come from the SIS.
    readonly(list.uuid, {
      // For a list from the SIS this is true even for an administrator.
      when: (): boolean => !this.ulStore.isAdmin() || !!this.crud.record()?.isSIS,
    });
    // Keeps the switches still during a save. Their values are sent all the same, as the request
    // is built from the signal and not from the enabled fields.
    disabled(list.public, { when: (): boolean => this.crud.isSaving() });
    disabled(list.isHomeroom, { when: (): boolean => this.crud.isSaving() });
  });
  /**
   * 0 stands for a list that has no managers' list yet.
   */
  private readonly managerListId = signal(0);
  protected readonly managerLists = computed(() => [
    { id: this.managerListId(), type: MembershipListType.USER_LIST_MANAGER },
  ]);
  /**
   * What create and update send. Text is trimmed, so ' Chess ' is stored as 'Chess', and the
   * switches pass unchanged.
   */
  private readonly allFields = computed(() => {
    const { title, uuid, location, ...switches } = this.fields();
    return {
      title: title.trim(),
      uuid: uuid.trim(),
      location: location.trim(),
      ...switches,
      managerListId: this.managerListId(),
    };
  });

  protected readonly crud = createCrudForm<UserListRecord>({
    ...injectOverlayOutcome({ update: messages.SAVE_ERROR, delete: messages.DELETE_ERROR }),
    form: this.listForm,
    get: id => this.ulStore.fetch(Number(id)),
    onSetForm: list => {
      // Picks the form's own fields, so that other properties of the record don't end up in the
      // form or in a request.
      const { title, uuid, location, isHomeroom, public: isPublic } = list ?? BLANK;
      this.fields.set({ title, uuid, location, isHomeroom, public: isPublic });
      // Goes back to 0 for a new list, so it can't inherit the managers of another one.
      this.managerListId.set(list?.managerListId ?? 0);
    },
    // The form doesn't know about the managers. On a new list, choosing some must still count as
    // unsaved work; on an existing list they are already saved.
    hasOtherChanges: () => !this.id && !!this.managerListId(),
    create: () => this.ulStore.create(this.allFields()),
    update: ({ id }) => this.ulStore.update(id, this.allFields()),
    delete: ({ id }) => this.ulStore.delete(id),
    onDelete: (): Promise<boolean> =>
      this.askToDelete(
        messages.DELETE_QUESTION(this.crud.record()!.title),
        messages.BUTTON_LABEL_DELETE,
      ),
    // A list ID that is already in use is shown at its field. Undefined leaves other errors to the
    // usual failure message.
    onRefused: error =>
      error instanceof GrpcError && error.code === Code.AlreadyExists
        ? refuseField(this.listForm.uuid, messages.LIST_ID_TAKEN)
        : undefined,
  });

  constructor() {
    // The ID is injected and therefore known in the constructor, so no effect is needed.
    void this.crud.init(this.id);
  }

  /**
   * Changes to the managers of an existing list apply at once, whether or not the form is saved.
   */
  protected async onMembershipListChange({ id: managerListId }: MembershipListRecord) {
    // Set before the save and kept if it fails, so the next save of the form sends it again.
    this.managerListId.set(managerListId);
    try {
      // A new list has no ID to update. Its managers go along with the create call.
      if (this.id) await this.ulStore.update(this.id, { managerListId });
    } catch (error) {
      this.failures.show(messages.SAVE_ERROR, error);
    }
  }
}
