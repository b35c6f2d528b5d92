import { Component, DOCUMENT, inject, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent } from 'rxjs';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { PeopleSelectorSearchMessages } from '../people-selector-messages.ts';
import { ScanHandler } from './scan-handler.ts';

/** Elements that need the typed keys themselves. */
const TAKES_TEXT = 'input:not([type="checkbox"]), textarea, [role="combobox"], [role="listbox"]';

/**
 * Receives the keys of a hand scanner wherever the focus is. Otherwise a card that is scanned while
 * a dialog shows the last result would be lost, or read in part and taken for another ID.
 */
@Component({
  selector: 'sl-ps-barcode-field',
  imports: [FormTextInputComponent],
  template: `
    <sl-form-text-input
      autofocus
      id="ps-barcode-search-input"
      autoComplete="off"
      iconLeft="sl-scanner"
      [label]="messages.LABEL_BARCODE_SEARCH"
      [hint]="messages.HINT_BARCODE_SEARCH"
      [loading]="scans.isBusy()"
      (keydown.enter)="submitBarcodeInput()"
    />
  `,
})
export class BarcodeFieldComponent {
  private readonly field =
    viewChild.required<FormTextInputComponent<string>>(FormTextInputComponent);
  protected readonly scans = inject(ScanHandler);
  protected readonly messages = PeopleSelectorSearchMessages;

  constructor() {
    fromEvent<KeyboardEvent>(inject(DOCUMENT), 'keydown', { capture: true })
      .pipe(takeUntilDestroyed())
      .subscribe(event => {
        if ((event.target as Element).matches(TAKES_TEXT) || !this.take(event)) return;
        event.preventDefault();
        event.stopPropagation();
      });
  }

  protected submitBarcodeInput(): void {
    const { value } = this.field();
    void this.scans.submitBarcode(value());
    value.set('');
  }

  private take({ key, ctrlKey, metaKey }: KeyboardEvent): boolean {
    const { value } = this.field();
    if (key === 'Enter' && value()) this.submitBarcodeInput();
    else if (/^\S$/.test(key) && !ctrlKey && !metaKey) value.update(text => text + key);
    else return false;
    return true;
  }
}
