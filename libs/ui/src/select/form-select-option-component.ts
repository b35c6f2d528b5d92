/*
 * Renders one option as a flex row. Everything but the label depends on a truthy field, so an
 * empty string leaves that part out as `undefined` does. A long label is cut after two lines.
 * Under an ancestor with the class `grid`, the label leaves the flow and is clipped, so it takes
 * no space beside the icon but stays in the DOM.
 */
import { Component, input } from '@angular/core';
import { SlIconComponent } from '../icon/sl-icon-component.ts';
import type { FormSelectOption } from './form-select-option.ts';

/** One option in a list, with an icon, its label and additional information at its end. */
@Component({
  selector: 'sl-form-select-option',
  imports: [SlIconComponent],
  template: `
    @if (option().icon; as icon) {
      <sl-icon
        [iconName]="icon"
        [icon-namespace]="option().iconNamespace"
        [iconColor]="option().color"
      />
    }
    @if (option().picture; as picture) {
      <img alt="" [src]="picture" />
    }
    <span class="name">{{ option().label }}</span>
    @if (option().contextLabel; as context) {
      <span class="context">{{ context }}</span>
    }
    @if (option().iconRight; as icon) {
      <sl-icon [iconName]="icon" />
    }
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: 0.625rem;
    }
    img {
      width: 1rem;
      height: 1rem;
    }
    .name {
      display: -webkit-box;
      -webkit-box-orient: vertical;
      -webkit-line-clamp: 2;
      flex: 1;
      overflow: hidden;
      overflow-wrap: anywhere;
      line-height: 1rem;
    }
    /* There the name is a hint, and for screen readers. */
    :host-context(.grid) .name {
      position: absolute;
      clip-path: inset(50%);
    }
    .context {
      font: var(--sl-type-label-sm);
      color: var(--sl-text-muted);
    }
  `,
})
export class FormSelectOptionComponent {
  /**
   * The row shows neither `disabled` nor the selection, so that is left to whatever renders it.
   */
  readonly option = input.required<FormSelectOption>();
}
