/*
 * Turns check-in reasons into kiosk offers and performs the check-in when one is chosen. Each
 * offer's `act` calls `checkIn`, which sends it through `KioskCheckins` and then returns either
 * the refusal or the details for the confirmation.
 */
import { inject } from '@angular/core';
import { CheckinService } from '#app/school/checkin/checkin-service.ts';
import { reasonColor } from '#app/school/checkin/reason-color.ts';
import { KioskPermissionsService } from '#app/shared/kiosk-setup/kiosk-permissions-service.ts';
import type { CheckinReason } from '#generated/checkin';
import { FailureService } from '#ui/failure/failure-service.ts';
import type {
  KioskOfferSource,
  KioskOutcome,
  KioskPass,
  KioskPerson,
} from '../flow/kiosk-flow-config.ts';
import { KioskHallPassService } from '../hall-pass/kiosk-hall-pass-service.ts';
import { KioskCheckInMessages as Messages } from './kiosk-check-in-messages.ts';
import { KioskCheckins } from './kiosk-checkins.ts';

/** The check-in reasons that are available at a kiosk. */
export function injectReasonOffers(): KioskOfferSource {
  const checkins = inject(CheckinService);
  const failures = inject(FailureService);
  const kioskCheckins = inject(KioskCheckins);
  const kiosks = inject(KioskPermissionsService);
  const passes = inject(KioskHallPassService);

  /** The check-in has already been saved, so a failure here only hides the timer. */
  async function assignedPassOf(person: KioskPerson): Promise<KioskPass | undefined> {
    // The failure is caught here because a rejection would make `checkIn` fail as well, although
    // the student is already checked in.
    const pass = await passes.currentPassOf(person).catch(failures.report);
    return pass ? { ...passes.timingOf(pass), name: pass.typeInfo?.name } : undefined;
  }

  // The order matters: the pass is looked up only after the check-in has succeeded, and only for a
  // reason with a `hallPassId`.
  async function checkIn(reason: CheckinReason, person: KioskPerson): Promise<KioskOutcome> {
    // `allowsSeveral` decides what happens when the answer is lost: a reason that allows several
    // check-ins is not sent again, as it could count twice.
    const refusal = await kioskCheckins.checkIn(person, reason.id, {
      allowsSeveral: reason.allowMultipleCheckins,
    });
    // `undefined` means success here, so any value is a refusal to show as it is.
    if (refusal) return refusal;
    return {
      title: Messages.CHECKED_IN,
      name: reason.name,
      iconName: reason.icon,
      iconColor: reasonColor(reason),
      person,
      showsPhoto: reason.enableStudentPhoto,
      pass: reason.hallPassId ? await assignedPassOf(person) : undefined,
    };
  }

  return {
    label: Messages.TAB_CHECKIN,
    icon: 'sl-checkin-menu',
    emptyTitle: Messages.EMPTY_TITLE,
    emptySubtitle: Messages.EMPTY_SUBTITLE,
    isEnabled: () => kiosks.isSwitchedOn('CHECKIN_KIOSK'),
    loadOffers: async () =>
      (await checkins.getReasons(true, false, true)).map(reason => ({
        key: `reason:${reason.id}`,
        name: reason.name,
        icon: reason.icon,
        color: reasonColor(reason),
        // Keeps hold of its own reason, so choosing an offer needs no second lookup by key.
        act: person => checkIn(reason, person),
      })),
  };
}
