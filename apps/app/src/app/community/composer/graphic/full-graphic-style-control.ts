/*
 * Offers a color field, two switches and a slider that all edit the one shared draft. The switches
 * are bound to the draft's form fields, while color and size go through patch because their values
 * need converting. The slider is there only while the gradient is switched on.
 */
import { Component, inject } from '@angular/core';
import { FormField } from '@angular/forms/signals';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { FormToggleComponent } from '#ui/toggle/form-toggle-component.ts';
import { ComposerMessages } from '../composer-messages.ts';
import { ComposerDraft } from '../draft/composer-draft.ts';
import type { FullGraphicDraft } from './full-graphic-content-draft-service.ts';

/**
 * Turns "rgb(32,48,64)" into "#203040" and leaves a hexadecimal color alone. Padding keeps two
 * digits for small channels, and a fourth number, the opacity, is dropped. The empty color of a
 * new draft has no digits and becomes "#000000".
 */
const toHex = (rgb: string) =>
  rgb.startsWith('#')
    ? rgb
    : `#${(rgb.match(/\d+/g) ?? ['0', '0', '0'])
        .slice(0, 3)
        .map(channel => Number(channel).toString(16).padStart(2, '0'))
        .join('')}`;

/** Changes the colors around a full graphic, which its preview shows at once. */
@Component({
  selector: 'sl-full-graphic-style-control',
  imports: [FormField, FormTextInputComponent, FormToggleComponent],
  template: `
    <sl-form-text-input
      inputType="color"
      [label]="messages.BACKGROUND"
      [value]="color()"
      (valueChange)="draft.patch({ styleBackgroundColor: $event })"
    />
    <sl-form-toggle [label]="messages.LIGHT_CONTENT" [formField]="draft.fields.styleLightContent" />
    <sl-form-toggle [label]="messages.GRADIENT" [formField]="draft.fields.styleGradientOverlap" />
    @if (draft.value().styleGradientOverlap) {
      <label>
        {{ messages.GRADIENT_SIZE }}
        <input
          type="range"
          min="0"
          max="1"
          step="0.05"
          [value]="draft.value().styleGradientSize"
          (change)="setSize($event)"
        />
      </label>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 1rem;
    }
    label {
      display: grid;
      gap: 0.5rem;
      font: var(--sl-type-label-md);
    }
    input {
      width: 100%;
      accent-color: var(--sl-primary);
    }
  `,
})
export class FullGraphicStyleControl {
  protected readonly draft = inject<ComposerDraft<FullGraphicDraft>>(ComposerDraft);
  protected readonly messages = ComposerMessages;
  /** The browser's color field accepts only hexadecimal colors. */
  protected readonly color = () => toHex(this.draft.value().styleBackgroundColor);

  /**
   * Runs on the change event, so the draft gets the size when the slider is released and not at
   * each step of a drag. A size of 0.55 is stored as 0.550000011920929.
   */
  protected setSize({ target }: Event): void {
    // Messages contain the size in single precision, so round it now.
    const styleGradientSize = Math.fround((target as HTMLInputElement).valueAsNumber);
    this.draft.patch({ styleGradientSize });
  }
}
