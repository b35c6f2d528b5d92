/*
 * Edits an icon and a color through two fields that belong to the parent's form. The parent passes
 * in the field trees, so values and validation stay in its form and nothing is emitted here. The
 * chosen color also tints the icons in the select.
 */
import { Component, computed, input } from '@angular/core';
import { type FieldTree, FormField } from '@angular/forms/signals';
import { TYPE_ICON_OPTIONS } from '#domain/hall-pass/type-icon-options.ts';
import { FormColorPalette } from '#ui/color/form-color-palette.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { HpmTypesEditMessages } from '../types/hpm-types-messages.ts';

/**
 * The fields for the icon and color of a pass type or a check-in reason. The form lays them out.
 */
@Component({
  selector: 'sl-type-icon-fields',
  imports: [FormField, FormSelectComponent, FormTextInputComponent],
  template: `
    <sl-form-select
      grid
      [searchable]="false"
      [placeholder]="messages.ICON"
      [options]="icons()"
      [formField]="icon()"
    />
    <sl-form-text-input
      inputType="color"
      list="type-icon-colors"
      [label]="colorLabel()"
      [formField]="color()"
    />
    <datalist id="type-icon-colors">
      @for (color of suggestedColors; track color) {
        <option [value]="color"></option>
      }
    </datalist>
  `,
})
export class TypeIconFieldsComponent {
  readonly icon = input.required<FieldTree<string>>();
  readonly color = input.required<FieldTree<string>>();
  readonly colorLabel = input.required<string>();

  protected readonly messages = HpmTypesEditMessages;
  /**
   * These are only suggestions for the color input. The user can still pick any other color.
   */
  protected readonly suggestedColors = Object.values(FormColorPalette).flat();
  /**
   * Runs again when the color changes, so the icons show it at once. The first call reads the
   * input, the second gives the field's state. Each option is copied, which leaves the shared list
   * unchanged.
   */
  protected readonly icons = computed(() => {
    const color = this.color()().value();
    return TYPE_ICON_OPTIONS.map(option => ({ ...option, icon: option.value, color }));
  });
}
