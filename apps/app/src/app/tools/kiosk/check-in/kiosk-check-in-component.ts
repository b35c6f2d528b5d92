import { Component } from '@angular/core';
import { KioskFlowComponent } from '../flow/kiosk-flow-component.ts';
import type { KioskFlowConfig } from '../flow/kiosk-flow-config.ts';
import { KioskCategory } from '../kiosk-category.ts';
import { injectReasonOffers } from './inject-reason-offers.ts';
import { KioskCheckInMessages } from './kiosk-check-in-messages.ts';

@Component({
  selector: 'sl-kiosk-check-in',
  imports: [KioskFlowComponent],
  template: `<sl-kiosk-flow [config]="config" />`,
})
export class KioskCheckInComponent {
  protected readonly config: KioskFlowConfig = {
    category: KioskCategory.CHECKIN,
    texts: KioskCheckInMessages,
    takesSingleOfferAtOnce: true,
    sources: [injectReasonOffers()],
  };
}
