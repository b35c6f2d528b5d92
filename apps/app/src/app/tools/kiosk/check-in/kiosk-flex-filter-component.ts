/*
 * Draws the filter controls of the flex setup but keeps no filter state. Both selects write
 * straight into signals of the injected KioskFlexOffers, whose isShown then answers differently.
 */
import { Component, inject } from '@angular/core';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { KioskCheckInMessages } from './kiosk-check-in-messages.ts';
import { KioskFlexOffers } from './kiosk-flex-offers.ts';

/** Limits the activities to one period and one teacher. */
@Component({
  selector: 'sl-kiosk-flex-filter',
  imports: [FormSelectComponent],
  template: `
    <sl-form-select
      [placeholder]="messages.FLEX_PERIOD_LABEL"
      [options]="offers.periodOptions()"
      [(value)]="offers.periodId"
    />
    @if (!offers.isSelfManager) {
      <sl-form-select
        searchable
        isClearable
        [placeholder]="messages.FLEX_TEACHER_LABEL"
        [options]="offers.teacherOptions()"
        [(value)]="offers.teacher"
      />
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 0.75rem;
    }
  `,
})
export class KioskFlexFilterComponent {
  protected readonly messages = KioskCheckInMessages;
  /**
   * Needs a provider further up, since the service is not provided by itself. It must be the
   * instance whose load() ran, or the selects have no options.
   */
  protected readonly offers = inject(KioskFlexOffers);
}
