import { Component, computed, inject } from '@angular/core';
import { FormField } from '@angular/forms/signals';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { ComposerMessages } from '../composer-messages.ts';
import { ComposerDraft } from '../draft/composer-draft.ts';
import type { SmsMessageDraft } from './sms-message-content-draft-service.ts';

const MAX_LENGTH = 135;
const HINT_LENGTH = 10;

@Component({
  selector: 'sl-create-sms-message',
  imports: [FormField, FormTextInputComponent, SlIconComponent],
  template: `
    <form>
      <sl-icon iconName="sl-sms-o" />
      <sl-form-text-input
        inputType="textarea"
        autoComplete="off"
        [label]="messages.SMS"
        [placeholder]="messages.SMS_PLACEHOLDER(maxLength)"
        [maxlength]="maxLength"
        [hint]="hint()"
        [formField]="draft.fields.message"
        [class.sl-draft-dirty]="draft.isFieldDirty('message')"
      />
    </form>
  `,
  styleUrl: '../composer-form.css',
  styles: `
    sl-icon {
      --sl-icon-size: 5.625rem;
      justify-self: center;
      color: var(--sl-text-muted);
    }
  `,
})
export class SlCreateSmsMessageComponent {
  protected readonly draft = inject<ComposerDraft<SmsMessageDraft>>(ComposerDraft);
  protected readonly messages = ComposerMessages;
  protected readonly maxLength = MAX_LENGTH;
  protected readonly hint = computed(() => {
    const { length } = this.draft.value().message;
    return length > HINT_LENGTH ? ComposerMessages.REMAINING(Math.max(0, MAX_LENGTH - length)) : '';
  });
}
