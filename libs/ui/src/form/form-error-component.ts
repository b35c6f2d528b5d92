import { Component } from '@angular/core';
import { SlIconComponent } from '../icon/sl-icon-component.ts';

/** The error message of a field. Screen readers announce it when it appears. */
@Component({
  selector: 'sl-form-error',
  imports: [SlIconComponent],
  template: `<sl-icon iconName="error_outline" /><ng-content />`,
  styles: `
    :host {
      display: flex;
      gap: 0.25rem;
      padding: 0.3125rem 0.875rem 0;
      font: var(--sl-type-body-xs);
      color: var(--sl-error);
      --sl-icon-size: 16px;
    }
  `,
  host: { role: 'alert' },
})
export class FormErrorComponent {}
