import { Component, ElementRef, afterNextRender, inject, input } from '@angular/core';
import { SystemAlertComponent } from '#ui/alert/system-alert-component.ts';
import { BmMessages } from './bm-messages.ts';

/**
 * The message at the top of a form that could not be saved. It scrolls into view when it appears.
 */
@Component({
  selector: 'sl-bm-invalid-form-alert',
  imports: [SystemAlertComponent],
  template: `<sl-system-alert type="error" [message]="message()" />`,
})
export class InvalidFormAlertComponent {
  readonly message = input<string>(BmMessages.INVALID_FORM_MESSAGE);

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    afterNextRender(() => element.scrollIntoView({ block: 'nearest' }));
  }
}
