import { Component, computed, input, output } from '@angular/core';
import { type FieldTree, FormField } from '@angular/forms/signals';
import { BehaviorCategory, behaviorCategoryName } from '#domain/behavior/behavior-category.ts';
import { FormColorPalette } from '#ui/color/form-color-palette.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { ToggleGroupComponent } from '#ui/toggle-group/toggle-group-component.ts';
import { BEHAVIOR_ICON_NAMESPACE, type CategoryStyle, typeLook } from '../type-look.ts';
import type { TypeDraft } from './type-draft.ts';
import { TypeFieldMessages } from './type-messages.ts';

// prettier-ignore
const SHARED_ICONS = [
  'bell', 'circle', 'clock', 'diamond', 'fire', 'heart', 'mobile', 'running', 'school', 'smoking',
  'square', 'star', 'thumbs-up', 'thumbs-down', 'triangle', 'warning',
];

/** Returns what an icon shows, such as "thumbs up" for "thumbs-up". */
const nameOfIcon = (icon: string) =>
  icon.replace(/^(behavior|consequence)-/, '').replaceAll('-', ' ');

const toColorOption = (color: string) => ({
  label: color,
  value: color,
  color,
  icon: 'circle',
  iconNamespace: BEHAVIOR_ICON_NAMESPACE,
});

const PALETTE = Object.entries(FormColorPalette).flatMap(([hue, shades]) =>
  shades.map((color, index) => ({
    ...toColorOption(color),
    label: TypeFieldMessages.COLOR_NAMES[index]!(hue),
    keywords: color,
  })),
);

/**
 * The fields for the category, name, icon, color and points. Projected fields stand below the name.
 */
@Component({
  selector: 'sl-bm-type-look-fields',
  imports: [FormField, FormSelectComponent, FormTextInputComponent, ToggleGroupComponent],
  template: `
    <div class="fields">
      <sl-toggle-group
        [label]="messages.CATEGORY"
        [options]="categories"
        [value]="look().categoryId().value()"
        (valueChange)="setCategory($event)"
      />
      <sl-form-text-input [label]="nameLabel()" [formField]="look().name" />
      <ng-content />
      <div class="pair">
        <sl-form-select
          grid
          [searchable]="false"
          [placeholder]="messages.FIELD_LABEL_ICON"
          [options]="icons()"
          [value]="shown().icon"
          (valueChange)="look().iconType().value.set($event)"
        />
        <sl-form-select
          grid
          [placeholder]="messages.FIELD_LABEL_ICON_COLOR"
          [options]="colors()"
          [addTag]="toColorOption"
          [formField]="look().iconColor"
        />
      </div>
      <sl-form-text-input
        inputType="number"
        [label]="messages.FIELD_LABEL_POINTS"
        [formField]="look().points"
      />
    </div>
  `,
  styleUrl: '../editor.css',
  styles: `
    .fields > sl-toggle-group {
      width: 100%;
    }
  `,
})
export class TypeLookFieldsComponent {
  readonly look = input.required<FieldTree<TypeDraft>>();
  readonly nameLabel = input.required<string>();
  readonly categoryStyle = input.required<CategoryStyle>();
  readonly categoryChanged = output();

  protected readonly messages = TypeFieldMessages;
  protected readonly toColorOption = toColorOption;
  protected readonly categories = [
    { value: BehaviorCategory.PRAISE, icon: 'sl-praise' },
    { value: BehaviorCategory.GUIDANCE, icon: 'sl-guidance' },
  ].map(option => ({ ...option, label: behaviorCategoryName(option.value) }));

  protected readonly shown = computed(() => typeLook(this.look()().value(), this.categoryStyle()));
  private readonly color = computed(() => this.shown().color);
  protected readonly icons = computed(() =>
    [...Object.values(this.categoryStyle()).map(({ icon }) => icon), ...SHARED_ICONS].map(icon => ({
      ...toColorOption(this.color()),
      label: nameOfIcon(icon),
      value: icon,
      icon,
    })),
  );
  protected readonly colors = computed(() => {
    const current = this.look().iconColor().value();
    const isOwn = !!current && !PALETTE.some(({ value }) => value === current);
    return isOwn ? [toColorOption(current), ...PALETTE] : PALETTE;
  });

  protected setCategory(categoryId: unknown): void {
    this.look().categoryId().value.set(Number(categoryId));
    this.categoryChanged.emit();
  }
}
