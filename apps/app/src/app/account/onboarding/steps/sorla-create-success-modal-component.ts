import { DIALOG_DATA } from '@angular/cdk/dialog';
import { Component, inject } from '@angular/core';
import { LayerTitleDirective } from '#ui/layer/layer-title-directive.ts';
import { SlSpinnerComponent } from '#ui/spinner/sl-spinner-component.ts';
import { SlSuccessCheckmarkComponent } from '#ui/success/sl-success-checkmark-component.ts';

export interface SorlaNotice {
  readonly title: string;
  readonly text: string;
  readonly sorlaName: string;
  /** Whether this part of the work is complete. */
  readonly isDone: boolean;
}

/** Covers the screen while the Sorla is being created. */
@Component({
  selector: 'sl-sorla-create-success-modal',
  imports: [LayerTitleDirective, SlSpinnerComponent, SlSuccessCheckmarkComponent],
  template: `
    @if (notice.isDone) {
      <sl-success-checkmark />
    }
    <h1 slLayerTitle class="header-lg">{{ notice.title }}</h1>
    <img src="sorla-icon.svg" alt="" />
    <p role="status">
      {{ notice.text }}<br /><b>{{ notice.sorlaName }}</b>
    </p>
    <sl-spinner />
  `,
  styles: `
    :host {
      display: grid;
      justify-items: center;
      gap: 1.25rem;
      padding: 1.5rem;
      text-align: center;
    }
    img {
      height: 3.5rem;
    }
    sl-spinner {
      --sl-spinner-size: 48px;
    }
  `,
})
export class SorlaCreateSuccessModalComponent {
  protected readonly notice = inject<SorlaNotice>(DIALOG_DATA);
}
