/*
 * Sends an assignment to the chosen people and reports who got it. The page's submitFn() turns the
 * people into hashes, assign() calls the service that fits the type, and whoever is missing from
 * its answer is returned as refused. So each submitted hash is either in done or in refused.
 */
import { inject } from '@angular/core';
import type { PeopleSelectorForm } from '#app/shared/people-selector/people-selector-form.ts';
import { RESTRICTION_ERROR_MESSAGES } from '#domain/restriction/restriction-error.ts';
import { BehaviorService } from '../behavior-service.ts';
import { ConsequenceService, recipientsOf } from '../consequence-service.ts';
import { BehaviorAssignMessages as messages } from './assign-messages.ts';
import type { BehaviorAssignPayload } from './behavior-selector.ts';

/** Assigns a praise, a guidance or a consequence to the chosen people. */
export const BehaviorSelectorForm: PeopleSelectorForm<BehaviorAssignPayload> = ({
  data: { type, typeId, note, completeBy },
}) => {
  const behaviors = inject(BehaviorService);
  const consequences = inject(ConsequenceService);

  /** Returns the people who got it. */
  async function assign(hashes: string[]): Promise<readonly string[]> {
    if (type !== 'consequence') {
      const behavior = { typeId, message: note, recipientIds: hashes };
      // The service answers with those who did not get it, the opposite of what assign() returns.
      const gone = await behaviors.createBehavior(behavior);
      return hashes.filter(hash => !gone.includes(hash));
    }
    // Only consequences carry a due date. It is turned from milliseconds back into a Date, or into
    // null when none was set.
    const created = await consequences.createConsequences({
      type: typeId,
      issuedTo: hashes,
      notes: note,
      completeBy: completeBy ? new Date(completeBy) : null,
    });
    return recipientsOf(created, hashes);
  }

  return {
    title: messages.TITLE,
    pages: {
      assign: {
        text: {
          title: messages.ASSIGN,
          submit: messages.ASSIGN,
          done: messages.DONE,
          failed: messages.FAILED(type),
        },
        refusalTexts: RESTRICTION_ERROR_MESSAGES,
        async submitFn(people) {
          const hashes = people.map(({ personHash }) => personHash);
          const done = await assign(hashes);
          // If a, b and c were chosen and b is gone, done holds a and c, and b is refused with the
          // code GONE.
          const refused = hashes
            .filter(hash => !done.includes(hash))
            .map(personHash => ({ personHash, code: 'GONE', canOverride: false }));
          return { done, refused, snackbar: messages.SUCCEEDED(type) };
        },
      },
    },
  };
};
