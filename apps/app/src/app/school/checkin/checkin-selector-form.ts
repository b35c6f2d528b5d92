/*
 * Sets up the people selector for a check-in or check-out with a fixed reason, direction and note.
 * The page's texts and the call made on submit both follow from the same direction, so they can't
 * disagree. The service's result is converted to the outcome that the selector displays.
 */
import { inject } from '@angular/core';
import type { DataOf } from '#app/shared/people-selector/people-selector-handle.ts';
import type { PeopleSelectorForm } from '#app/shared/people-selector/people-selector-form.ts';
import { checkinPage, toCheckinOutcome } from './checkin-outcome.ts';
import type { CheckinSelector } from './checkin-selector.ts';
import { CheckinService } from './checkin-service.ts';

/** Checks the chosen people in or out for one reason. */
export const CheckinSelectorForm: PeopleSelectorForm<DataOf<typeof CheckinSelector>> = ({
  data: { reason, type, note },
}) => {
  // Has to be injected here, as submitFn runs later, outside the injection context.
  const checkins = inject(CheckinService);
  const isCheckout = type === 'checkout';
  return {
    pages: {
      add: {
        ...checkinPage(reason.name, reason.enableStudentPhoto, isCheckout ? 'out' : 'in'),
        // Only a check-in passes on the override; createCheckout has no such parameter.
        async submitFn(people, { override }) {
          const hashes = people.map(({ personHash }) => personHash);
          return toCheckinOutcome(
            isCheckout
              ? await checkins.createCheckout(hashes, reason.id, note)
              : await checkins.createCheckin(hashes, reason.id, { note, override }),
          );
        },
      },
    },
  };
};
