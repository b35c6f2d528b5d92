/*
 * Shows the animated checkmark above a text that arrives as the data of the dialog. The text is
 * the title of the layer and also has the role `status`, a live region for screen readers.
 */
import { DIALOG_DATA } from '@angular/cdk/dialog';
import { Component, inject } from '@angular/core';
import { LayerTitleDirective } from '../layer/layer-title-directive.ts';
import { SlSuccessCheckmarkComponent } from './sl-success-checkmark-component.ts';

/** Opened by `SlSuccessDialogService`. */
@Component({
  selector: 'sl-success-dialog',
  imports: [LayerTitleDirective, SlSuccessCheckmarkComponent],
  template: `
    <sl-success-checkmark />
    <p slLayerTitle class="header-md" role="status">{{ text }}</p>
  `,
  styles: `
    :host {
      display: grid;
      place-items: center;
      gap: 1.25rem;
      padding: 1.5rem;
      text-align: center;
    }
  `,
})
export class SlSuccessDialogComponent {
  /**
   * The type is not checked at run time, so the opener must pass a plain string as `data`.
   */
  protected readonly text = inject<string>(DIALOG_DATA);
}
