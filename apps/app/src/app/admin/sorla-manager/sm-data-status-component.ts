/*
 * Shows the load failures of the partners and the districts, each with its own message. Both
 * resources belong to the shared `SmDataService`, so a failure appears wherever this component
 * stands. The host has no box of its own, which lets the messages take part in the layout of the
 * parent.
 */
import { Component, inject } from '@angular/core';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { SmDistrictsMessages } from './districts/sm-districts-messages.ts';
import { SmDataService } from './sm-data-service.ts';
import { SorlaFormMessages } from './sorla-form/sorla-form-messages.ts';

/** Explains why the partner or district select beside it is empty, and offers to try again. */
@Component({
  selector: 'sl-sm-data-status',
  imports: [SlLoadStatusComponent],
  template: `
    <sl-load-status failureOnly [source]="data.partners" [failed]="partnersError" />
    <sl-load-status failureOnly [source]="data.districts" [failed]="districtsError" />
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class SmDataStatusComponent {
  /**
   * Protected, so that the template can pass the two resources on as sources.
   */
  protected readonly data = inject(SmDataService);
  protected readonly partnersError = SorlaFormMessages.PARTNERS_ERROR;
  protected readonly districtsError = SmDistrictsMessages.LIST_ERROR;
}
