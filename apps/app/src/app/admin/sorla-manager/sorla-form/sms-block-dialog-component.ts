import { DIALOG_DATA } from '@angular/cdk/dialog';
import { DecimalPipe } from '@angular/common';
import { Component, computed, inject, signal } from '@angular/core';
import { afterAddedBlock } from '#domain/sorla-directory/sms-quota.ts';
import type { SmsDetails } from '#generated/sms_admin';
import { type DialogAction, DialogFrameComponent } from '#ui/dialog/dialog-frame-component.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { isSmsCount } from './sms-admin-service.ts';
import { SmsMessages as messages } from './sorla-form-messages.ts';

/** Asks how many messages to add to a quota, and closes with that number. */
@Component({
  selector: 'sl-sms-block-dialog',
  imports: [DecimalPipe, DialogFrameComponent, FormTextInputComponent],
  template: `
    <sl-dialog-frame [heading]="messages.ADD_BLOCK" [actions]="actions()">
      <sl-form-text-input
        inputType="number"
        [min]="0"
        [label]="messages.BLOCK_SIZE"
        [externalError]="typed() && !size() ? messages.NOT_A_COUNT : undefined"
        [(value)]="typed"
      />
      <p>
        {{ messages.RESULT }}
        <b>{{ after().currentSendCount | number }}/{{ after().maxSendCount | number }}</b>
      </p>
    </sl-dialog-frame>
  `,
  styles: `
    sl-form-text-input {
      margin-block: 1rem;
    }
  `,
})
export class SmsBlockDialogComponent {
  private readonly details = inject<SmsDetails>(DIALOG_DATA);

  protected readonly messages = messages;
  protected readonly typed = signal<number | null>(null);
  protected readonly size = computed(() => {
    const typed = this.typed();
    return isSmsCount(typed) ? typed : 0;
  });
  protected readonly after = computed(() => afterAddedBlock(this.details, this.size()));
  protected readonly actions = computed((): DialogAction<number>[] => [
    { label: messages.CANCEL, variant: 'text', result: 0 },
    { label: messages.ADD_BLOCK, disabled: !this.size(), result: this.size() },
  ]);
}
