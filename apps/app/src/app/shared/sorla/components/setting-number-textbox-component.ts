/*
 * Binds a number field to a draft of the setting and saves the draft once typing has paused. The
 * field writes into `draft.value` through the signal form, which checks it against the row's
 * inputs. Each `input` event also calls `noteTyping`, and the validity is judged only when the
 * pause ends, so half-typed numbers do no harm.
 */
import { Component, booleanAttribute, input } from '@angular/core';
import { FormField, disabled, form, max, min, required } from '@angular/forms/signals';
import type { SettingKeyOf } from '#domain/setting/sorla-settings.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { SlTooltipComponent } from '#ui/text/sl-tooltip-component.ts';
import { createSettingDraft } from './create-setting-draft.ts';
import { saveWhenTypingPauses } from './save-when-typing-pauses.ts';

/** A number setting of the current Sorla. A valid number is saved when typing pauses. */
@Component({
  selector: 'sl-setting-number-textbox',
  imports: [FormField, FormTextInputComponent, SlTooltipComponent],
  template: `
    <span>
      <label [for]="control.controlId">{{ label() }}</label>
      @if (helpText(); as text) {
        <sl-tooltip [label]="text" />
      }
    </span>
    <sl-form-text-input
      #control
      inputType="number"
      condensed
      [id]="id()"
      [step]="step()"
      [formField]="field"
      (input)="noteTyping()"
    />
  `,
  styleUrl: './setting-row.css',
  host: { '[class.disabled]': 'disabled()' },
})
export class SettingNumberTextboxComponent {
  readonly setting = input.required<SettingKeyOf<number>>();
  readonly label = input.required<string>();
  readonly helpText = input<string>();
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly id = input<string>();
  readonly min = input(0);
  readonly max = input(99);
  /** Ignores `max`. */
  readonly noCap = input(false, { transform: booleanAttribute });
  /** If false, an empty field is saved as 0. */
  readonly required = input(true, { transform: booleanAttribute });
  readonly step = input(1);

  private readonly draft = createSettingDraft<number | null>(this.setting, 0);
  protected readonly field = form(this.draft.value, path => {
    // Passes the input signals themselves, so the rules follow when the caller changes an input
    // later.
    required(path, { when: this.required });
    min(path, this.min);
    // A maximum of `undefined` switches the rule off: 1000 is refused with the default cap of 99,
    // but accepted with `noCap`.
    max(path, () => (this.noCap() ? undefined : this.max()));
    disabled(path, { when: this.disabled });
  });
  protected readonly noteTyping = saveWhenTypingPauses(() => {
    // An invalid number stays in the field unsaved.
    if (this.field().valid()) void this.draft.save();
  });
}
