/*
 * Edits one reward in a modal, new or existing. `crud` steers the process: it loads the record,
 * `onSetForm` copies it into the `fields` signal, the form validates that signal, and `toRecord`
 * turns it back into a record for saving. Saving and deleting go through `PmRewardsService`, which
 * also updates the list on the page.
 */
import { Component, inject, signal } from '@angular/core';
import { FormField, form, maxLength } from '@angular/forms/signals';
import { Code } from '@connectrpc/connect';
import { MAX_REWARD_UUID_LENGTH } from '#domain/points/point-amount.ts';
import { SlCrudFormActionsComponent } from '#ui/crud-form/sl-crud-form-actions-component.ts';
import { createCrudForm } from '#ui/crud-form/create-crud-form.ts';
import { injectOverlayOutcome } from '#ui/crud-form/inject-overlay-outcome.ts';
import { injectAskToDelete } from '#ui/dialog/inject-ask-to-delete.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { refuseField } from '#ui/form/refuse-field.ts';
import { requiredText } from '#ui/form/required-text.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { MODAL_OVERLAY_DATA } from '#ui/overlay/modal-overlay-config.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { SlFileInputUploadComponent } from '#ui/upload/sl-file-input-upload-component.ts';
import { GrpcError } from '#wire/client/grpc-error.ts';
import type { RewardRecord } from '../point-rewards-service.ts';
import { PmMessages } from '../points-messages.ts';
import { pointAmount } from '../points-validators.ts';
import { PmRewardsEditMessages as messages } from './pm-rewards-messages.ts';
import { PmRewardsService } from './pm-rewards-service.ts';

/**
 * The values of a new reward. The cost is null and not 0, so that the field starts empty.
 */
const BLANK = {
  name: '',
  uuid: '',
  description: '',
  imagePath: '',
  pointCost: null as number | null,
};

/** Creates, changes or deletes a reward. It receives the `id` of an existing one. */
@Component({
  selector: 'sl-pm-rewards-edit',
  imports: [
    FormField,
    FormTextInputComponent,
    SlCrudFormActionsComponent,
    SlLoadStatusComponent,
    SlFileInputUploadComponent,
    SlOverlayPrimaryComponent,
  ],
  templateUrl: './pm-rewards-edit-component.html',
  styleUrl: '../pm-editor.css',
})
export class PmRewardsEditComponent {
  private readonly askToDelete = injectAskToDelete();
  private readonly service = inject(PmRewardsService);
  /**
   * Missing for a new reward. It must stay above `rewardForm`, whose rules read it while the form
   * is being created.
   */
  protected readonly id = inject<{ id?: number }>(MODAL_OVERLAY_DATA).id;

  protected readonly messages = messages;
  protected readonly uploadTitle = PmMessages.UPLOAD_PHOTO;
  private readonly fields = signal(BLANK);
  protected readonly rewardForm = form(this.fields, reward => {
    requiredText(reward.name);
    pointAmount(reward.pointCost);
    // The backend creates the unique ID of a new reward.
    if (this.id) requiredText(reward.uuid);
    maxLength(reward.uuid, MAX_REWARD_UUID_LENGTH);
  });

  /**
   * The question about discarding is added only for a new reward, as spreading `false` adds
   * nothing.
   */
  protected readonly crud = createCrudForm<RewardRecord>({
    ...injectOverlayOutcome(messages.ERROR, messages.SUCCESS),
    form: this.rewardForm,
    get: id => this.service.fetchRewardType(Number(id)),
    // Without a record the form is set to `BLANK`. Only the editable values are picked, so `id`
    // and `active` stay out of the form.
    onSetForm: reward => {
      const { name, uuid, description, imagePath, pointCost } = reward ?? BLANK;
      this.fields.set({ name, uuid, description, imagePath, pointCost });
    },
    // A new reward has no id yet, so 0 is sent. It starts as active, as the success text says.
    create: () => this.service.createRewardType(this.toRecord(0, true)),
    // The form has no control for `active`, so the loaded value is passed on and saving keeps the
    // status.
    update: ({ id, active }) => this.service.updateRewardType(this.toRecord(id, active)),
    delete: ({ id }) => this.service.deleteRewardType(id),
    onDelete: () =>
      this.askToDelete(messages.DELETE_CONFIRMATION_EXISTING, messages.BUTTON_LABEL_DELETE),
    ...(!this.id && { discardQuestion: messages.DELETE_CONFIRMATION_NEW }),
    // A unique ID that is already taken is shown at its field, where the user can correct it. For
    // other errors this returns undefined and claims no field.
    onRefused: error =>
      error instanceof GrpcError && error.code === Code.AlreadyExists
        ? refuseField(this.rewardForm.uuid, messages.UUID_TAKEN)
        : undefined,
  });

  constructor() {
    // Runs after the field initializers, so the form and `crud` exist. A constructor cannot await,
    // hence the `void`.
    void this.crud.init(this.id);
  }

  /**
   * The cost is null while its field is empty, but a record needs a number. Call this only once
   * the form has passed validation.
   */
  private toRecord(id: number, active: boolean): RewardRecord {
    const fields = this.fields();
    return { ...fields, id, active, pointCost: fields.pointCost! };
  }
}
