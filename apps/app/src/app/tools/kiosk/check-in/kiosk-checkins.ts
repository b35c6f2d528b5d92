import { Service, inject } from '@angular/core';
import { CheckinService } from '#app/school/checkin/checkin-service.ts';
import { RESTRICTION_ERROR_MESSAGES } from '#domain/restriction/restriction-error.ts';
import { mayBeSaved } from '#ui/failure/failure-reason.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import type { KioskOutcome, KioskPerson } from '../flow/kiosk-flow-config.ts';
import { KioskCheckInMessages as Messages } from './kiosk-check-in-messages.ts';

@Service()
export class KioskCheckins {
  private readonly checkins = inject(CheckinService);
  private readonly failures = inject(FailureService);

  /**
   * Checks a student in, and resolves to the refusal, if there is one. Students can't look up what
   * became of a check-in whose answer was lost. So it is sent again, unless it could then count twice.
   */
  async checkIn(
    { personHash, displayName }: KioskPerson,
    reasonId: number,
    { allowsSeveral = false } = {},
  ): Promise<KioskOutcome> {
    const send = () => this.checkins.createCheckin([personHash], reasonId);
    const result = await send().catch(async (error: unknown) => {
      if (!mayBeSaved(error)) throw error;
      this.failures.report(error);
      const repeated = allowsSeveral ? undefined : await send().catch(this.failures.report);
      const wasSaved = repeated?.errors.some(({ code }) => code === 'ALREADY_CHECKED_IN');
      return wasSaved ? { successPeopleHashes: [personHash], errors: [] } : repeated;
    });
    if (!result) return { heading: displayName, refusals: [Messages.ASK_STAFF] };

    const { successPeopleHashes, errors } = result;
    if (successPeopleHashes.length) return undefined;
    const refusals = errors.map(
      ({ code, message }) => RESTRICTION_ERROR_MESSAGES[code]?.title ?? message,
    );
    return { heading: Messages.DENIED(displayName), refusals };
  }
}
