import { Component, computed, inject, resource, signal, viewChild } from '@angular/core';
import { FormField, apply, disabled, form } from '@angular/forms/signals';
import { BehaviorService } from '#app/school/behaviors/behavior-service.ts';
import { HallPassService } from '#app/school/hall-pass/hall-pass-service.ts';
import { TypeIconFieldsComponent } from '#app/school/hall-pass/components/type-icon-fields-component.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { KioskPermissionsService } from '#app/shared/kiosk-setup/kiosk-permissions-service.ts';
import { MembershipListType } from '#domain/membership-list/membership-list-type.ts';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import type { CheckinReason } from '#generated/checkin';
import { SystemAlertComponent } from '#ui/alert/system-alert-component.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlCrudFormActionsComponent } from '#ui/crud-form/sl-crud-form-actions-component.ts';
import { createCrudForm } from '#ui/crud-form/create-crud-form.ts';
import { injectOverlayOutcome } from '#ui/crud-form/inject-overlay-outcome.ts';
import { injectAskToDelete } from '#ui/dialog/inject-ask-to-delete.ts';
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
import { CheckinService } from '../checkin-service.ts';
import { CheckinReasonEditMessages as Messages } from './checkin-reasons-messages.ts';
import { injectReasonQrViewer } from './inject-reason-qr-viewer.ts';
import {
  type ReasonFormValue,
  fromReasonForm,
  reasonFormSchema,
  toReasonForm,
} from './reason-form.ts';

interface AutomatedType {
  readonly id: number;
  readonly name: string;
  readonly active: boolean;
}

/** Creates, changes or deletes one reason. Closes with CREATE or SUBMIT and the saved reason, or with DELETE. */
@Component({
  selector: 'sl-checkin-reason-edit',
  imports: [
    FormField,
    FormRestrictionInputComponent,
    FormSelectComponent,
    FormTextInputComponent,
    FormToggleComponent,
    SlBtnComponent,
    SlCrudFormActionsComponent,
    SlLoadStatusComponent,
    SlOverlayPrimaryComponent,
    SystemAlertComponent,
    TypeIconFieldsComponent,
  ],
  templateUrl: './checkin-reason-edit-component.html',
  styles: `
    h2 {
      margin-top: 0.5rem;
    }
  `,
})
export class CheckinReasonEditComponent {
  private readonly askToDelete = injectAskToDelete();
  private readonly behaviors = inject(BehaviorService);
  private readonly checkins = inject(CheckinService);
  private readonly hallPasses = inject(HallPassService);
  protected readonly id = (inject(MODAL_OVERLAY_DATA) as { readonly id?: number }).id;
  protected readonly hasKiosks = inject(KioskPermissionsService).isKioskFeatureEnabled;
  protected readonly openQrViewer = injectReasonQrViewer();
  protected readonly sorla = inject(SorlaFacade);

  protected readonly messages = Messages;
  protected readonly listType = MembershipListType.CHECKIN_RESTRICTION_LIST;

  protected readonly value = signal(toReasonForm());
  private readonly restrictionInput = viewChild(FormRestrictionInputComponent);
  protected readonly fields = form(this.value, path => {
    apply(path, reasonFormSchema);
    requireCondition(path, this.restrictionInput);
    disabled(path.availableInKiosk, { when: () => !this.sorla.getSetting('CHECKIN_KIOSK') });
  });
  private readonly allAutomations = [
    this.automation(
      ModuleToggleKey.TRACKING_ENABLED,
      'behaviorId',
      Messages.LABEL_ASSIGN_BEHAVIOR,
      () => this.behaviors.getTypes(),
    ),
    this.automation(
      ModuleToggleKey.HALLPASS_ENABLED,
      'hallPassId',
      Messages.LABEL_ASSIGN_HALL_PASS,
      () => this.hallPasses.getHallPassTypes(),
      chosen => (chosen?.active === false ? Messages.HALLPASS_DISABLE_MSG : ''),
    ),
    this.automation(
      ModuleToggleKey.TRACKING_ENABLED,
      'consequenceId',
      Messages.LABEL_COMPLETE_CONSEQUENCE,
      () => this.behaviors.getConsTypes(),
      () => Messages.TOOLTIP_CONS,
    ),
  ];
  protected readonly automations = computed(() =>
    this.allAutomations.filter(({ module }) => this.sorla.getModuleEnabled(module)),
  );

  protected readonly crud = createCrudForm<CheckinReason, unknown, ReasonFormValue>({
    ...injectOverlayOutcome({
      update: Messages.ERROR_SAVING,
      delete: Messages.ERROR_DELETING,
    }),
    form: this.fields,
    get: id => this.checkins.getReason(Number(id)),
    onSetForm: reason => this.value.set(toReasonForm(reason)),
    mergers: { restriction: mergeRestrictions },
    create: () => this.save(),
    update: reason => this.save(reason),
    delete: ({ id }) => this.checkins.deleteReason(id),
    onDelete: () => this.askToDelete(Messages.DELETE_QUESTION, Messages.BUTTON_LABEL_DELETE),
  });

  constructor() {
    void this.crud.init(this.id);
  }

  protected setRestriction(restriction: RestrictionValue | undefined): void {
    this.value.update(value => ({ ...value, restriction }));
  }

  private save(stored?: CheckinReason): Promise<CheckinReason> {
    return this.checkins.upsertReason(fromReasonForm(this.value(), stored));
  }

  /**
   * Returns a select with the active types. The selected one stays among the options if it is
   * inactive.
   */
  private automation(
    module: ModuleToggleKey,
    key: 'behaviorId' | 'hallPassId' | 'consequenceId',
    label: string,
    loader: () => Promise<readonly AutomatedType[]>,
    hintOf: (chosen: AutomatedType | undefined) => string = () => '',
  ) {
    const params = () => this.sorla.getModuleEnabled(module) || undefined;
    const types = resource({ params, loader });
    const all = computed(() => (types.hasValue() ? types.value() : []));
    const chosen = computed(() => all().find(({ id }) => id === this.value()[key]));
    const options = computed(() => [
      { label: Messages.LABEL_SELECT_NONE, value: 0 },
      ...all()
        .filter(type => type.active || type === chosen())
        .map(({ id, name }) => ({ label: name, value: id })),
    ]);
    return { module, key, label, types, options, hint: () => hintOf(chosen()) };
  }
}
