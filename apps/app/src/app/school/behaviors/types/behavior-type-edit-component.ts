import { Component, computed, inject, resource, signal, viewChild } from '@angular/core';
import { FormField, apply, form } from '@angular/forms/signals';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import { plainMessage } from '#domain/type/plain-message.ts';
import type { PbisType } from '#generated/pbis';
import { SlCrudFormActionsComponent } from '#ui/crud-form/sl-crud-form-actions-component.ts';
import { createCrudForm } from '#ui/crud-form/create-crud-form.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { MODAL_OVERLAY_DATA } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayRef } from '#ui/overlay/modal-overlay-ref.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { FormRestrictionInputComponent } from '#ui/restriction/form-restriction-input-component.ts';
import { mergeRestrictions } from '#ui/restriction/merge-restrictions.ts';
import type { RestrictionValue } from '#ui/restriction/restriction-kinds.ts';
import { requireCondition } from '#ui/restriction/require-condition.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { HallPassService } from '#app/school/hall-pass/hall-pass-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { BmService } from '../bm-service.ts';
import { injectEditorSupport } from '../editor-support.ts';
import { InvalidFormAlertComponent } from '../invalid-form-alert-component.ts';
import { BEHAVIOR_CATEGORY_STYLE, behaviorLook } from '../type-look.ts';
import { activeFirst } from '../type-options.ts';
import {
  RESTRICTION_KINDS,
  fromTypeDraft,
  lookRules,
  noticeRules,
  toTypeDraft,
  unlessZero,
} from './type-draft.ts';
import { TypeLookFieldsComponent } from './type-look-fields-component.ts';
import { BmBehaviorEditMessages as messages } from './type-messages.ts';
import { TypeNoticeFieldsComponent } from './type-notice-fields-component.ts';

const toDraft = (type?: PbisType) => ({
  ...toTypeDraft(type),
  hallPassTypeId: unlessZero(type?.hallPassTypeId),
});

/** Creates, changes or deletes a behavior type. It receives an existing one. */
@Component({
  selector: 'sl-bm-types-behavior-edit',
  imports: [
    FormField,
    FormRestrictionInputComponent,
    FormSelectComponent,
    InvalidFormAlertComponent,
    SlCrudFormActionsComponent,
    SlLoadStatusComponent,
    SlOverlayPrimaryComponent,
    TypeLookFieldsComponent,
    TypeNoticeFieldsComponent,
  ],
  templateUrl: './behavior-type-edit-component.html',
  styleUrl: '../editor.css',
})
export class BehaviorTypeEditComponent {
  private readonly bm = inject(BmService);
  private readonly hallPasses = inject(HallPassService);
  private readonly overlay = inject(ModalOverlayRef);
  private readonly stored = inject<{ type?: PbisType }>(MODAL_OVERLAY_DATA).type;

  protected readonly messages = messages;
  protected readonly categoryStyle = BEHAVIOR_CATEGORY_STYLE;
  protected readonly restrictionKinds = RESTRICTION_KINDS;
  protected readonly hasHallPasses = inject(SorlaFacade).getModuleEnabled(
    ModuleToggleKey.HALLPASS_ENABLED,
  );
  protected readonly passTypes = resource({
    params: () => this.hasHallPasses || undefined,
    loader: () => this.hallPasses.getHallPassTypes(),
  });
  protected readonly passOptions = computed(() =>
    activeFirst(
      this.passTypes.hasValue() ? this.passTypes.value() : [],
      messages.DISABLED_HALL_PASS_OPTION_LABEL,
    ),
  );

  protected readonly draft = signal(toDraft());
  private readonly restrictionInput = viewChild(FormRestrictionInputComponent);
  protected readonly fields = form(this.draft, path => {
    apply(path, lookRules);
    apply(path, noticeRules);
    requireCondition(path, this.restrictionInput);
  });
  protected readonly badge = computed(() => behaviorLook(this.draft()));
  protected readonly crud = createCrudForm<PbisType, unknown, ReturnType<typeof toDraft>>({
    ...injectEditorSupport(messages, () => this.overlay.close('close')),
    closesWithoutAsking: true,
    form: this.fields,
    get: id => this.bm.getType(Number(id)),
    onSetForm: type => this.draft.set(toDraft(type)),
    mergers: { restriction: mergeRestrictions },
    create: () => this.bm.updateType({ ...this.toType(), active: true }),
    update: stored => this.bm.updateType({ ...plainMessage(stored), ...this.toType() }),
    delete: ({ id }) => this.bm.deleteType(id),
  });

  constructor() {
    void this.crud.init(this.stored?.id, { known: this.stored });
  }

  protected setRestriction(restriction: RestrictionValue | undefined): void {
    this.draft.update(draft => ({ ...draft, restriction }));
  }

  private toType() {
    return { ...fromTypeDraft(this.draft()), hallPassTypeId: this.draft().hallPassTypeId ?? 0 };
  }
}
