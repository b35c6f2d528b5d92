/*
 * Edits a no-party group, or creates one if the opener passes no list with an ID. The constructor
 * starts `crud`, whose `onSetForm` fills the `value` signal from the stored group or from the
 * default flag. The name is edited through the form, while `setFlag` adds or removes module flags
 * in the same signal. Creating and updating both end in `save`, which lays the form's values over
 * the record and sends it to the lists service; deleting asks for confirmation through an alert.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { FormField, form, maxLength, required } from '@angular/forms/signals';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { MembershipListFlag } from '#domain/membership-list/membership-list-flag.ts';
import { MembershipListType } from '#domain/membership-list/membership-list-type.ts';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import { SystemAlertComponent } from '#ui/alert/system-alert-component.ts';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { SystemAlertModalType } from '#ui/alert-modal/system-alert-modal-data.ts';
import { FormCheckboxComponent } from '#ui/checkbox/form-checkbox-component.ts';
import { SlCrudFormActionsComponent } from '#ui/crud-form/sl-crud-form-actions-component.ts';
import { createCrudForm } from '#ui/crud-form/create-crud-form.ts';
import { injectOverlayOutcome } from '#ui/crud-form/inject-overlay-outcome.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { MODAL_OVERLAY_DATA } from '#ui/overlay/modal-overlay-config.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { MembershipListService } from '../membership-list-service.ts';
import type { MembershipListRow } from '../membership-list-row.ts';
import { NoPartyGroupMessages as Messages } from './no-party-group-messages.ts';

export interface NoPartyGroupEditData {
  /** Absent for a new group. */
  readonly list?: MembershipListRow | undefined;
  /** The module in which a new group applies, which is the one whose page opens the editor. */
  readonly defaultFlag?: MembershipListFlag;
}

/** Names a no-party group and chooses its modules. Closes with CREATE, SUBMIT, DELETE or CLOSE. */
@Component({
  selector: 'sl-no-party-group-edit',
  imports: [
    FormCheckboxComponent,
    FormField,
    FormTextInputComponent,
    SlCrudFormActionsComponent,
    SlOverlayPrimaryComponent,
    SystemAlertComponent,
  ],
  templateUrl: './no-party-group-edit-component.html',
  styles: `
    [role='group'] {
      display: grid;
      gap: 0.5rem;
    }
  `,
})
export class NoPartyGroupEditComponent {
  private readonly data = inject(MODAL_OVERLAY_DATA) as NoPartyGroupEditData;
  private readonly lists = inject(MembershipListService);
  private readonly modal = inject(SystemAlertModalService);
  private readonly sorla = inject(SorlaFacade);
  /**
   * A list whose ID is missing or 0 counts as new. Use this field rather than `data.list` to tell
   * editing from creating. `data` has to be initialized before it.
   */
  private readonly list = this.data.list?.id ? this.data.list : undefined;

  protected readonly messages = Messages;
  protected readonly modules = [
    { flag: MembershipListFlag.HALL_PASS_ENABLED, label: Messages.HALLPASS_CHECKBOX_LABEL },
    { flag: MembershipListFlag.FLEX_TIME_ENABLED, label: Messages.FLEXTIME_CHECKBOX_LABEL },
  ];
  /**
   * False as soon as one of the two modules is off.
   */
  protected readonly hasBothModules = computed(
    () =>
      this.sorla.getModuleEnabled(ModuleToggleKey.HALLPASS_ENABLED) &&
      this.sorla.getModuleEnabled(ModuleToggleKey.FLEX_TIME_ENABLED),
  );

  protected readonly value = signal<{ name: string; flags: string[] }>({ name: '', flags: [] });
  protected readonly groupForm = form(this.value, path => {
    required(path.name);
    // The limit is inclusive: 65 characters are valid, 66 are not.
    maxLength(path.name, 65);
  });

  protected readonly crud = createCrudForm<MembershipListRow>({
    ...injectOverlayOutcome({
      update: Messages.SAVE_FAILED,
      delete: Messages.DELETE_FAILED,
    }),
    form: this.groupForm,
    get: id => this.lists.getMembershipList(Number(id)),
    onSetForm: list => {
      // A stored group keeps its own flags, even if it has none; the default applies only to a new
      // group. Wrapping and flattening turns an optional flag into a list: HALL_PASS_ENABLED gives
      // [HALL_PASS_ENABLED], and no default gives [[]], which flattens to [].
      const flags = list ? (list.flags ?? []) : [this.data.defaultFlag ?? []].flat();
      this.value.set({ name: list?.name ?? '', flags });
    },
    // The empty object carries no ID, unlike the record that `update` hands on.
    create: () => this.save({}),
    update: list => this.save(list),
    delete: ({ id }) => this.lists.deleteMembershipList(id!),
    onDelete: () =>
      this.modal.confirm({
        modalType: SystemAlertModalType.WARNING,
        heading: Messages.DELETE_CONFIRM_TITLE,
        message: Messages.DELETE_CONFIRM_MESSAGE,
        confirmActionBtn: Messages.DELETE_BUTTON_LABEL,
      }),
  });

  constructor() {
    // Both arguments come from `this.list`, so a row without an ID is consistently treated as a
    // new group.
    void this.crud.init(this.list?.id, { known: this.list });
  }

  /**
   * Removes the flag before appending it, so that switching it on twice can't store it twice. With
   * flags [A, B], switching A on gives [B, A], and switching it off gives [B].
   */
  protected setFlag(flag: string, isOn: boolean): void {
    this.groupForm
      .flags()
      .value.update(flags => [...flags.filter(other => other !== flag), ...(isOn ? [flag] : [])]);
  }

  /** Sends no members, so that people who were added meanwhile stay. */
  private save(list: MembershipListRow) {
    const kind = { listType: MembershipListType.NO_PARTY, active: true };
    // The order of the spreads matters: the form's name and flags replace the stored ones, then
    // the fixed type and active state replace whatever the record had. `members` comes last
    // because the record may contain members of its own, which would otherwise be sent along.
    return this.lists.updateMembershipList({ ...list, ...this.value(), ...kind, members: [] });
  }
}
