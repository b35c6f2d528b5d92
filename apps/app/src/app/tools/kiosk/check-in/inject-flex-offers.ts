/*
 * Adapts `KioskFlexOffers` to the form in which the kiosk flow takes its offers.
 */
import { inject } from '@angular/core';
import { KioskPermissionsService } from '#app/shared/kiosk-setup/kiosk-permissions-service.ts';
import type { KioskOfferSource } from '../flow/kiosk-flow-config.ts';
import { KioskCheckInMessages as Messages } from './kiosk-check-in-messages.ts';
import { KioskFlexFilterComponent } from './kiosk-flex-filter-component.ts';
import { ICON, KioskFlexOffers } from './kiosk-flex-offers.ts';

/** The flex activities, which staff can limit to one period during the setup. */
export function injectFlexOffers(): KioskOfferSource {
  // Loading and filtering go through this one instance, so `matches` judges offers by the same
  // state that `load` works with.
  const offers = inject(KioskFlexOffers);
  const kiosks = inject(KioskPermissionsService);
  return {
    label: Messages.TAB_FLEX,
    icon: ICON,
    emptyTitle: Messages.FLEX_EMPTY_TITLE,
    emptySubtitle: Messages.FLEX_EMPTY_SUBTITLE,
    // A function, so the switch is read when asked and not fixed at creation.
    isEnabled: () => kiosks.isSwitchedOn('FTM_KIOSK'),
    loadOffers: () => offers.load(),
    filter: {
      component: KioskFlexFilterComponent,
      matches: offer => offers.isShown(offer),
    },
  };
}
