import { Component, computed, inject, signal, viewChild } from '@angular/core';
import { FormField, disabled, form, apply } from '@angular/forms/signals';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { KioskPermissionsService } from '#app/shared/kiosk-setup/kiosk-permissions-service.ts';
import { MembershipListTableComponent } from '#app/shared/membership-list/components/membership-list-table-component.ts';
import { passEndingRules } from '#domain/hall-pass/hall-pass-rules.ts';
import { MembershipListType } from '#domain/membership-list/membership-list-type.ts';
import { SorlaSettingKey } from '#domain/setting/sorla-setting-key.ts';
import type { HallPassType } from '#generated/hall_pass';
import { SlCrudFormActionsComponent } from '#ui/crud-form/sl-crud-form-actions-component.ts';
import { createCrudForm } from '#ui/crud-form/create-crud-form.ts';
import { injectOverlayOutcome } from '#ui/crud-form/inject-overlay-outcome.ts';
import { injectAskToDelete } from '#ui/dialog/inject-ask-to-delete.ts';
import { FormErrorComponent } from '#ui/form/form-error-component.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { MODAL_OVERLAY_DATA } from '#ui/overlay/modal-overlay-config.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { FormRestrictionInputComponent } from '#ui/restriction/form-restriction-input-component.ts';
import { mergeRestrictions } from '#ui/restriction/merge-restrictions.ts';
import type { RestrictionValue } from '#ui/restriction/restriction-kinds.ts';
import { requireCondition } from '#ui/restriction/require-condition.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { FormToggleComponent } from '#ui/toggle/form-toggle-component.ts';
import { TypeIconFieldsComponent } from '../components/type-icon-fields-component.ts';
import { EndHallPassOptions } from '../end-hall-pass-options.ts';
import { HallPassService } from '../hall-pass-service.ts';
import { HpmTypesEditMessages as Messages } from './hpm-types-messages.ts';
import { type TypeFormValue, fromTypeForm, toTypeForm, typeFormSchema } from './type-form.ts';

/** Creates, changes or deletes one pass type. Closes with CREATE or SUBMIT and the saved type, or with DELETE. */
@Component({
  selector: 'sl-hpm-types-edit',
  imports: [
    FormErrorComponent,
    FormField,
    FormRestrictionInputComponent,
    FormSelectComponent,
    FormTextInputComponent,
    FormToggleComponent,
    MembershipListTableComponent,
    SlCrudFormActionsComponent,
    SlLoadStatusComponent,
    SlOverlayPrimaryComponent,
    TypeIconFieldsComponent,
  ],
  templateUrl: './hpm-types-edit-component.html',
  styleUrl: '../hpm-form.css',
})
export class HpmTypesEditComponent {
  private readonly askToDelete = injectAskToDelete();
  private readonly hallPasses = inject(HallPassService);
  private readonly sorla = inject(SorlaFacade);
  protected readonly id = (inject(MODAL_OVERLAY_DATA) as { readonly id?: number }).id;
  protected readonly hasKiosks = inject(KioskPermissionsService).isKioskFeatureEnabled;

  protected readonly messages = Messages;
  protected readonly listTypes = MembershipListType;
  protected readonly endingOptions = EndHallPassOptions;

  protected readonly value = signal(toTypeForm());
  private readonly restrictionInput = viewChild(FormRestrictionInputComponent);
  protected readonly typeForm = form(this.value, path => {
    apply(path, typeFormSchema);
    requireCondition(path, this.restrictionInput);
    disabled(path.availableInKiosk, {
      when: () => !this.sorla.getSetting(SorlaSettingKey.PASS_HALLPASS_KIOSK),
    });
  });
  /** The school's rules for ending passes, which the switches show until somebody changes them. */
  protected readonly schoolRules = computed(() =>
    passEndingRules(undefined, key => this.sorla.getSetting(key)),
  );
  protected readonly studentLists = computed(() => {
    const id = this.value().membershipListId;
    return [id ? { id } : { type: MembershipListType.PASS_TYPE }];
  });

  protected readonly crud = createCrudForm<HallPassType, unknown, TypeFormValue>({
    ...injectOverlayOutcome({
      update: Messages.ERROR_SAVING,
      delete: Messages.ERROR_DELETING,
    }),
    form: this.typeForm,
    get: id => this.hallPasses.getHallPassType(Number(id)),
    onSetForm: type => this.value.set(toTypeForm(type)),
    mergers: { restriction: mergeRestrictions },
    create: () => this.save(),
    update: type => this.save(type),
    delete: ({ id }) => this.hallPasses.deleteHallPassType(id),
    onDelete: () => this.askToDelete(Messages.DELETE_QUESTION, Messages.BUTTON_LABEL_DELETE),
  });

  constructor() {
    void this.crud.init(this.id);
  }

  protected setRestriction(restriction: RestrictionValue | undefined): void {
    this.value.update(value => ({ ...value, restriction }));
  }

  private save(stored?: HallPassType): Promise<HallPassType> {
    return this.hallPasses.updateHallPassType(fromTypeForm(this.value(), stored));
  }
}
