/*
 * Shows a labelled select whose choice goes into a draft of the setting and is saved without a
 * pause. `draft.save()` gets no argument, so it relies on the two-way binding having written the
 * choice before `selectionChanged` fires.
 */
import { Component, booleanAttribute, input } from '@angular/core';
import type { SorlaSettingKey } from '#domain/setting/sorla-setting-key.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import type { FormSelectOption } from '#ui/select/form-select-option.ts';
import { SlTooltipComponent } from '#ui/text/sl-tooltip-component.ts';
import { createSettingDraft } from './create-setting-draft.ts';

/** A setting of the current Sorla with several options. The selected one is saved at once. */
@Component({
  selector: 'sl-setting-select',
  imports: [FormSelectComponent, SlTooltipComponent],
  template: `
    <span>
      <label [for]="control.controlId">{{ label() }}</label>
      @if (helpText(); as text) {
        <sl-tooltip [label]="text" />
      }
    </span>
    <sl-form-select
      #control
      condensed
      [class]="selectSize()"
      [floatingLabel]="false"
      [placeholder]="label()"
      [options]="options()"
      [disabled]="disabled()"
      [(value)]="draft.value"
      (selectionChanged)="draft.save()"
    />
  `,
  styleUrl: './setting-row.css',
  host: { '[class.disabled]': 'disabled()' },
})
export class SettingSelectComponent {
  readonly setting = input.required<SorlaSettingKey>();
  readonly label = input.required<string>();
  readonly helpText = input<string>();
  readonly options = input.required<readonly FormSelectOption[]>();
  /**
   * Set as a CSS class on the inner select.
   */
  readonly selectSize = input<'auto' | 'small' | 'medium' | 'large'>('auto');
  readonly disabled = input(false, { transform: booleanAttribute });

  /**
   * The last argument tells whether `false` itself is among the options: yes for true and false,
   * no for 0 and 1, as `===` doesn't convert. It is a function because a required input can't be
   * read yet while the component is being constructed.
   */
  protected readonly draft = createSettingDraft<unknown>(this.setting, null, () =>
    this.options().some(({ value }) => value === false),
  );
}
