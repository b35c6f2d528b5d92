/*
 * Binds a text field to a draft of the setting through a signal form, and saves the draft when
 * typing pauses. The form holds the rules, and the delayed callback asks it for its verdict just
 * before saving.
 */
import { Component, booleanAttribute, input } from '@angular/core';
import { FormField, disabled, form, required } from '@angular/forms/signals';
import type { SettingKeyOf } from '#domain/setting/sorla-settings.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { createSettingDraft } from './create-setting-draft.ts';
import { saveWhenTypingPauses } from './save-when-typing-pauses.ts';

/** A text or color setting of the current Sorla. It is saved when typing pauses. */
@Component({
  selector: 'sl-setting-text',
  imports: [FormField, FormTextInputComponent],
  template: `
    <sl-form-text-input
      [id]="id()"
      [label]="label()"
      [inputType]="inputType()"
      [formField]="field"
      (input)="noteTyping()"
    />
  `,
})
export class SettingTextComponent {
  readonly setting = input.required<SettingKeyOf<string>>();
  readonly label = input.required<string>();
  readonly inputType = input<'text' | 'textarea' | 'color'>('text');
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly required = input(false, { transform: booleanAttribute });
  readonly id = input<string>();

  private readonly draft = createSettingDraft<string>(this.setting, '');
  protected readonly field = form(this.draft.value, path => {
    // Off by default, so a cleared field is valid and its empty text is saved. With `required`,
    // clearing the field saves nothing.
    required(path, { when: this.required });
    disabled(path, { when: this.disabled });
  });
  /**
   * Created in a field initializer because `saveWhenTypingPauses` injects services, which works
   * only during construction.
   */
  protected readonly noteTyping = saveWhenTypingPauses(() => {
    if (this.field().valid()) void this.draft.save();
  });
}
