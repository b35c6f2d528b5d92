import { Component, computed, inject, resource, signal, viewChild } from '@angular/core';
import { FormField, apply, form } from '@angular/forms/signals';
import {
  CONSEQUENCE_CATEGORY_OPTIONS,
  OverdueActionType,
  requiresCompletion,
} from '#domain/behavior/consequence-rules.ts';
import { toBehaviorCategory } from '#domain/behavior/behavior-category.ts';
import type { ConsequenceType } from '#generated/pbis';
import { SlCrudFormActionsComponent } from '#ui/crud-form/sl-crud-form-actions-component.ts';
import { createCrudForm } from '#ui/crud-form/create-crud-form.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { MODAL_OVERLAY_DATA } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayRef } from '#ui/overlay/modal-overlay-ref.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { FormRestrictionInputComponent } from '#ui/restriction/form-restriction-input-component.ts';
import { mergeRestrictions } from '#ui/restriction/merge-restrictions.ts';
import type { RestrictionValue } from '#ui/restriction/restriction-kinds.ts';
import { requireCondition } from '#ui/restriction/require-condition.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { FormToggleComponent } from '#ui/toggle/form-toggle-component.ts';
import { StickersService } from '#app/shared/membership-list/stickers-service.ts';
import { BmMessages } from '../bm-messages.ts';
import { BmService } from '../bm-service.ts';
import { injectEditorSupport } from '../editor-support.ts';
import { injectConsequenceTypes } from '../inject-types.ts';
import { InvalidFormAlertComponent } from '../invalid-form-alert-component.ts';
import { CONSEQUENCE_CATEGORY_STYLE, consequenceLook } from '../type-look.ts';
import { activeFirst, toTypeOption } from '../type-options.ts';
import {
  type ConsequenceDraft,
  consequenceRules,
  fromConsequenceDraft,
  toConsequenceDraft,
} from './consequence-draft.ts';
import { RESTRICTION_KINDS } from './type-draft.ts';
import { TypeLookFieldsComponent } from './type-look-fields-component.ts';
import { ConsequenceTypeEditMessages as messages } from './type-messages.ts';
import { TypeNoticeFieldsComponent } from './type-notice-fields-component.ts';

/** Creates, changes or deletes a consequence type. It receives an existing one. */
@Component({
  selector: 'sl-bm-types-consequence-edit',
  imports: [
    FormField,
    FormRestrictionInputComponent,
    FormSelectComponent,
    FormTextInputComponent,
    FormToggleComponent,
    InvalidFormAlertComponent,
    SlCrudFormActionsComponent,
    SlLoadStatusComponent,
    SlOverlayPrimaryComponent,
    TypeLookFieldsComponent,
    TypeNoticeFieldsComponent,
  ],
  templateUrl: './consequence-type-edit-component.html',
  styleUrl: '../editor.css',
})
export class ConsequenceTypeEditComponent {
  private readonly bm = inject(BmService);
  private readonly overlay = inject(ModalOverlayRef);
  private readonly stickersService = inject(StickersService);
  private readonly stored = inject<{ type?: ConsequenceType }>(MODAL_OVERLAY_DATA).type;
  protected readonly types = injectConsequenceTypes();

  protected readonly messages = messages;
  protected readonly categoryStyle = CONSEQUENCE_CATEGORY_STYLE;
  protected readonly restrictionKinds = RESTRICTION_KINDS;
  protected readonly actionTypes = Object.values(OverdueActionType).map(value => ({
    label: messages[value],
    value,
  }));
  protected readonly actionOptions = computed(() =>
    activeFirst(this.types.list(), BmMessages.DISABLED_CONSEQUENCE_OPTION_LABEL),
  );
  protected readonly stickers = resource({
    loader: () => this.stickersService.getStickersAndNoAccessList(),
  });
  protected readonly stickerOptions = computed(() =>
    (this.stickers.hasValue() ? this.stickers.value() : [])
      .filter(({ active }) => active)
      .map(toTypeOption),
  );

  /** Returns true for an unknown type, so that stored days are kept while the list loads. */
  private readonly needsCompletion = (typeId: number | null) => {
    const type = this.types.list().find(({ id }) => id === typeId);
    return type ? requiresCompletion(type.typeId) : !!typeId;
  };

  protected readonly draft = signal(toConsequenceDraft());
  private readonly restrictionInput = viewChild(FormRestrictionInputComponent);
  protected readonly fields = form(this.draft, path => {
    apply(path, consequenceRules(this.needsCompletion));
    requireCondition(path, this.restrictionInput);
  });
  protected readonly kinds = computed(
    () => CONSEQUENCE_CATEGORY_OPTIONS[toBehaviorCategory(this.draft().categoryId)],
  );
  protected readonly badge = computed(() => consequenceLook(this.draft()));
  protected readonly crud = createCrudForm<ConsequenceType, unknown, ConsequenceDraft>({
    ...injectEditorSupport(messages, () => this.overlay.close('close')),
    closesWithoutAsking: true,
    form: this.fields,
    get: id => this.bm.getConsequenceType(Number(id)),
    onSetForm: type => this.draft.set(toConsequenceDraft(type)),
    mergers: { restriction: mergeRestrictions },
    create: () => this.save({ id: 0, active: true }),
    update: stored => this.save(stored),
    delete: ({ id }) => this.bm.deleteConsequenceType(id),
  });

  constructor() {
    void this.crud.init(this.stored?.id, { known: this.stored });
  }

  protected setRestriction(restriction: RestrictionValue | undefined): void {
    this.draft.update(draft => ({ ...draft, restriction }));
  }

  private save({ id, active }: Pick<ConsequenceType, 'id' | 'active'>): Promise<void> {
    const type = fromConsequenceDraft(this.draft(), this.needsCompletion);
    return this.bm.updateConsequenceType({ ...type, id, active });
  }
}
