/*
 * Sets up the shared kiosk flow for check-ins, with reasons and flex activities as its two sources
 * of offers.
 */
import { Component } from '@angular/core';
import { KioskFlowComponent } from '../flow/kiosk-flow-component.ts';
import type { KioskFlowConfig } from '../flow/kiosk-flow-config.ts';
import { KioskCategory } from '../kiosk-category.ts';
import { injectReasonOffers } from './inject-reason-offers.ts';
import { injectFlexOffers } from './inject-flex-offers.ts';
import { KioskFlexOffers } from './kiosk-flex-offers.ts';
import { KioskCheckInMessages } from './kiosk-check-in-messages.ts';

@Component({
  selector: 'sl-kiosk-check-in',
  imports: [KioskFlowComponent],
  providers: [KioskFlexOffers],
  template: `<sl-kiosk-flow [config]="config" />`,
})
export class KioskCheckInComponent {
  /**
   * Built in a field initializer because both `inject…` functions need the injection context. The
   * flex source finds `KioskFlexOffers` in this component's `providers`.
   */
  protected readonly config: KioskFlowConfig = {
    category: KioskCategory.CHECKIN,
    texts: KioskCheckInMessages,
    takesSingleOfferAtOnce: true,
    sources: [injectReasonOffers(), injectFlexOffers()],
  };
}
