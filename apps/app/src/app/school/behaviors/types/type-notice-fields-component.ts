/*
 * Renders the notification part of a type editor on top of a field tree that the parent passes in,
 * so edits go straight into the parent's draft. The value of each toggle decides whether the
 * fields below it are rendered; switching a toggle off hides them, but nothing here clears what
 * was typed. The SMS toggle is wired by hand: its value is written to the field by the change
 * handler, and a school setting decides whether it is disabled.
 */
import { Component, computed, inject, input } from '@angular/core';
import { type FieldTree, FormField } from '@angular/forms/signals';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { SlQuillEditorComponent } from '#ui/rich-text/sl-quill-editor-component.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { FormToggleComponent } from '#ui/toggle/form-toggle-component.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import type { TypeDraft } from './type-draft.ts';
import { TypeFieldMessages } from './type-messages.ts';

/**
 * Trims the text for both label and value, so " office " becomes the option "office". It serves
 * the tags that a user types as well as the addresses already in the draft.
 */
const toOption = (address: string) => ({ label: address.trim(), value: address.trim() });

/** The settings for e-mails and text messages to parents, and for e-mails to administrators. */
@Component({
  selector: 'sl-bm-type-notice-fields',
  imports: [
    FormField,
    FormSelectComponent,
    FormTextInputComponent,
    FormToggleComponent,
    SlQuillEditorComponent,
  ],
  template: `
    @let fields = notices();
    @let value = fields().value();
    <div class="fields">
      <h2>{{ messages.FIELDSET_NOTIFICATION_LABEL }}</h2>
      <sl-form-toggle [label]="messages.PARENT_EMAIL_MSG" [formField]="fields.sendParentEmail" />
      @if (value.sendParentEmail) {
        <sl-form-text-input
          [label]="messages.FIELD_LABEL_PARENT_EMAIL_SUBJECT"
          [formField]="fields.subject"
        />
        <sl-quill-editor
          minHeight="100px"
          [label]="messages.FIELD_LABEL_PARENT_EMAIL_BODY"
          [formField]="fields.body"
        />
        <p class="help">{{ messages.QUILL_EDITOR_INSTRUCTIONS }}</p>
      }
      <sl-form-toggle
        [label]="messages.PARENT_SMS_MSG"
        [tooltip]="hasSms() ? undefined : messages.PARENT_SMS_MSG_TOOLTIP"
        [disabled]="!hasSms()"
        [value]="value.sendParentSms"
        (valueChange)="fields.sendParentSms().value.set($event)"
      />
      @if (value.sendParentSms) {
        <sl-form-text-input [label]="messages.FIELD_LABEL_PARENT_SMS" [formField]="fields.sms" />
      }
      <sl-form-toggle [label]="messages.ADMIN_EMAIL_MSG" [formField]="fields.sendAdminEmail" />
      @if (value.sendAdminEmail) {
        <sl-form-select
          multiple
          searchable
          [placeholder]="messages.FIELD_LABEL_ADMIN_EMAIL"
          [options]="addresses()"
          [addTag]="toOption"
          [formField]="fields.adminEmail"
        />
      }
    </div>
  `,
  styleUrl: '../editor.css',
})
export class TypeNoticeFieldsComponent {
  private readonly sorla = inject(SorlaFacade);
  /**
   * A required input can't be read before the parent has set it, so read it in the template or in
   * a computed, not in a field initializer.
   */
  readonly notices = input.required<FieldTree<TypeDraft>>();

  protected readonly messages = TypeFieldMessages;
  /**
   * The template can reach only members of the class, so the module's function is exposed here.
   */
  protected readonly toOption = toOption;
  /**
   * Without this setting the toggle is disabled and gets a tooltip that explains why.
   */
  protected readonly hasSms = computed(() => this.sorla.getSetting('ENABLE_SMS'));
  /**
   * The options are just the addresses chosen so far, so an empty draft offers none. New ones come
   * in through addTag and then show up here, because this follows the field's value.
   */
  protected readonly addresses = computed(() => this.notices().adminEmail().value().map(toOption));
}
