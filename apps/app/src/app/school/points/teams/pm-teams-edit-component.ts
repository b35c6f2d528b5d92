/*
 * Runs the overlay in which a team is created, renamed, recolored, given an image or deleted. An
 * `id` in the overlay's data means an existing team, and none means a new one. `crud` ties the
 * form to the membership list calls: `onSetForm` copies a record into the `fields` signal, the
 * form writes edits back into that signal, and `save` lays its values over the record before
 * sending it. The field initializers depend on each other, so their order matters.
 */
import { Component, inject, signal } from '@angular/core';
import { FormField, form } from '@angular/forms/signals';
import { MembershipListService } from '#app/shared/membership-list/membership-list-service.ts';
import { MembershipListTableComponent } from '#app/shared/membership-list/components/membership-list-table-component.ts';
import {
  ViewMembershipListMembersComponent,
  type ViewMembershipListMembersData,
} from '#app/shared/membership-list/view-membership-list-members-component.ts';
import type { MembershipListRecord } from '#domain/membership-list/membership-list-record.ts';
import { MembershipListType } from '#domain/membership-list/membership-list-type.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlCrudFormActionsComponent } from '#ui/crud-form/sl-crud-form-actions-component.ts';
import { createCrudForm } from '#ui/crud-form/create-crud-form.ts';
import { injectOverlayOutcome } from '#ui/crud-form/inject-overlay-outcome.ts';
import { injectAskToDelete } from '#ui/dialog/inject-ask-to-delete.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { requiredText } from '#ui/form/required-text.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { MODAL_OVERLAY_DATA } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { SlFileInputUploadComponent } from '#ui/upload/sl-file-input-upload-component.ts';
import { PmMessages } from '../points-messages.ts';
import { TEAM_COLORS } from '../team-colors.ts';
import { PmTeamsMessages as messages } from './pm-teams-messages.ts';

/**
 * The base that `save` extends for a new team. It has no ID, while an update starts from the
 * loaded record and so keeps the ID and other properties of that record.
 */
const NEW_TEAM = { listType: MembershipListType.SCHOOL_TEAM, active: true } as const;

/** Creates, changes or deletes a team. It receives the `id` of an existing one. */
@Component({
  selector: 'sl-pm-teams-edit',
  imports: [
    FormField,
    FormTextInputComponent,
    MembershipListTableComponent,
    SlBtnComponent,
    SlCrudFormActionsComponent,
    SlLoadStatusComponent,
    SlFileInputUploadComponent,
    SlOverlayPrimaryComponent,
  ],
  templateUrl: './pm-teams-edit-component.html',
  styleUrl: '../pm-editor.css',
})
export class PmTeamsEditComponent {
  private readonly askToDelete = injectAskToDelete();
  private readonly lists = inject(MembershipListService);
  private readonly overlays = inject(ModalOverlayService);
  /**
   * Undefined for a new team. It must stay declared above `crud`, whose object literal reads it
   * while the instance is being built.
   */
  protected readonly id = inject<{ id?: number }>(MODAL_OVERLAY_DATA).id;

  protected readonly messages = messages;
  protected readonly uploadTitle = PmMessages.UPLOAD_PHOTO;
  /** The color for a team that has none. */
  private readonly someColor = TEAM_COLORS[Math.floor(Math.random() * TEAM_COLORS.length)]!;
  /**
   * The form's model. Edits in `teamForm` land here, so `save` needs to read only this signal.
   */
  private readonly fields = signal({ name: '', color: '', assetPath: '' });
  protected readonly teamForm = form(this.fields, team => requiredText(team.name));

  /**
   * For an existing team, `!this.id` is false, and spreading `false` adds no key. Only a new team
   * therefore gets a `discardQuestion`.
   */
  protected readonly crud = createCrudForm<MembershipListRecord>({
    ...injectOverlayOutcome(messages.ERROR, messages.SUCCESS),
    form: this.teamForm,
    get: id => this.lists.getMembershipList(Number(id)),
    // The defaults replace only `undefined`, so `||` is needed to catch a stored color of ''. Such
    // a team gets `someColor`, which is picked once per overlay and thus stays the same if the
    // form is set again.
    onSetForm: team => {
      const { name = '', color = '', assetPath = '' } = team ?? {};
      this.fields.set({ name, assetPath, color: color || this.someColor });
    },
    create: () => this.save(NEW_TEAM),
    update: team => this.save(team),
    delete: ({ id }) => this.lists.deleteMembershipList(id),
    onDelete: () =>
      this.askToDelete(messages.DELETE_CONFIRMATION_EXISTING, messages.BUTTON_LABEL_DELETE),
    ...(!this.id && { discardQuestion: messages.DELETE_CONFIRMATION_NEW }),
  });

  constructor() {
    // Runs after the field initializers, so `crud` exists. A constructor cannot await, hence the
    // `void`.
    void this.crud.init(this.id);
  }

  protected viewMembers(): void {
    // Call this only for a team that has an ID. The `!` is erased at compile time and would let
    // `undefined` through.
    const data: ViewMembershipListMembersData = { membershipListId: this.id! };
    this.overlays.open(ViewMembershipListMembersComponent, { data, disposeOnNavigation: false });
  }

  /**
   * Sends no members, so that the stored ones stay, including those that were added in this
   * overlay.
   */
  private save(team: Partial<MembershipListRecord>) {
    // The name is split off to be trimmed, so ' Reds ' is sent as 'Reds'. Later spreads win: the
    // form's color and image replace those of `team`, and the empty `members` replaces the loaded
    // ones.
    const { name, ...look } = this.fields();
    return this.lists.updateMembershipList({ ...team, ...look, name: name.trim(), members: [] });
  }
}
