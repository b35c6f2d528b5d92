import { Component, inject, signal } from '@angular/core';
import {
  FormField,
  email,
  form,
  maxLength,
  pattern,
  required,
  submit,
} from '@angular/forms/signals';
import { WEB_ADDRESS, WEB_ADDRESS_MAX_LENGTH } from '#domain/sorla-directory/web-address.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { trackAttempt } from '#ui/failure/track-attempt.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { MODAL_OVERLAY_DATA, ModalOverlayActionType } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayRef } from '#ui/overlay/modal-overlay-ref.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { SorlaProfileMessages as messages } from './sorla-profile-messages.ts';
import { SorlaProfileService } from './sorla-profile-service.ts';

export const CONTACTS = [
  {
    field: 'phone',
    icon: 'phone',
    inputMode: 'tel',
    label: messages.PHONE,
    add: messages.ADD_PHONE_LABEL,
  },
  {
    field: 'websiteUrl',
    icon: 'website',
    inputMode: 'url',
    label: messages.WEBSITE,
    add: messages.ADD_WEBSITE_LABEL,
  },
  {
    field: 'email',
    icon: 'email',
    inputMode: 'email',
    label: messages.EMAIL,
    add: messages.ADD_EMAIL_LABEL,
  },
] as const;

export type Contact = (typeof CONTACTS)[number] & { readonly value: string };

/**
 * Changes one contact entry. The field is required, since entries of the profile can't be cleared.
 */
@Component({
  selector: 'sl-sorla-contact-form',
  imports: [FormField, FormTextInputComponent, SlBtnComponent, SlOverlayPrimaryComponent],
  template: `
    <sl-overlay-primary
      size="auto"
      [overlayTitle]="contact.label"
      [isChanged]="isChanged(field().value())"
    >
      <form id="contact-form" novalidate (submit)="$event.preventDefault(); save()">
        <sl-form-text-input
          [label]="contact.label"
          [inputMode]="contact.inputMode"
          [formField]="field"
        />
      </form>
      <ng-template #overlayFooter>
        <sl-btn variant="text" (pressed)="overlay.dismiss()">{{
          messages.BUTTON_LABEL_CANCEL
        }}</sl-btn>
        <sl-btn attrType="submit" attrFormId="contact-form" [loading]="calls.isRunning()">{{
          messages.BUTTON_LABEL_SAVE
        }}</sl-btn>
      </ng-template>
    </sl-overlay-primary>
  `,
})
export class ContactFormComponent {
  private readonly service = inject(SorlaProfileService);
  protected readonly calls = injectCallRunner();
  protected readonly contact = inject<Contact>(MODAL_OVERLAY_DATA);
  protected readonly overlay = inject(ModalOverlayRef);

  protected readonly messages = messages;
  /** The entry as it was loaded, and as it was sent since without an answer. */
  private readonly versions = signal<readonly string[]>([this.contact.value]);
  protected readonly field = form(signal(this.contact.value), path => {
    required(path);
    maxLength(path, WEB_ADDRESS_MAX_LENGTH);
    if (this.contact.field === 'email') email(path);
    else if (this.contact.field === 'phone')
      pattern(path, /\d{3}/, { message: messages.PHONE_INVALID });
    else pattern(path, WEB_ADDRESS, { message: messages.WEBSITE_INVALID });
  });

  protected isChanged(value: string): boolean {
    return this.versions().some(version => version !== value);
  }

  protected async save(): Promise<void> {
    const update = async () => {
      const value = this.field().value().trim();
      if (this.isChanged(value)) {
        const saving = this.service.updateSorlaProfile({ [this.contact.field]: value });
        await trackAttempt(this.versions, value, saving);
      }
      this.overlay.close(ModalOverlayActionType.SUBMIT);
    };
    const options = { failed: messages.UPDATE_ERROR, retry: false };
    await submit(this.field, async () => {
      await this.calls.run(update, options);
    });
  }
}
