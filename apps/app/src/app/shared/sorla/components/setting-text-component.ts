import { Component, DestroyRef, booleanAttribute, inject, input } from '@angular/core';
import { FormField, disabled, form, required } from '@angular/forms/signals';
import { Subject, debounceTime } from 'rxjs';
import type { SettingKeyOf } from '#domain/setting/sorla-settings.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { createSettingDraft } from './create-setting-draft.ts';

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
      (input)="typing.next()"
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
    required(path, { when: this.required });
    disabled(path, { when: this.disabled });
  });
  protected readonly typing = new Subject<void>();

  constructor() {
    this.typing.pipe(debounceTime(300)).subscribe(() => {
      if (this.field().valid()) void this.draft.save();
    });
    // Save the pending value when the user leaves mid-edit.
    inject(DestroyRef).onDestroy(() => this.typing.complete());
  }
}
