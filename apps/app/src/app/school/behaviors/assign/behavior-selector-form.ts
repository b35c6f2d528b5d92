import { inject } from '@angular/core';
import type { PeopleSelectorForm } from '#app/shared/people-selector/people-selector-form.ts';
import { BehaviorService } from '../behavior-service.ts';
import { ConsequenceService } from '../consequence-service.ts';
import { BehaviorAssignMessages as messages } from './assign-messages.ts';
import type { BehaviorAssignPayload } from './behavior-selector.ts';

/** Assigns a praise, a guidance or a consequence to the chosen people. */
export const BehaviorSelectorForm: PeopleSelectorForm<BehaviorAssignPayload> = ({
  data: { type, typeId, note, completeBy },
}) => {
  const behaviors = inject(BehaviorService);
  const consequences = inject(ConsequenceService);
  return {
    title: messages.TITLE,
    pages: {
      assign: {
        text: { title: messages.ASSIGN, submit: messages.ASSIGN, failed: messages.FAILED(type) },
        async submitFn(people) {
          const hashes = people.map(({ personHash }) => personHash);
          await (type === 'consequence'
            ? consequences.createConsequences({
                type: typeId,
                issuedTo: hashes,
                notes: note,
                completeBy: completeBy ? new Date(completeBy) : null,
              })
            : behaviors.createBehavior({ typeId, message: note, recipientIds: hashes }));
          return { done: hashes, snackbar: messages.SUCCEEDED(type) };
        },
      },
    },
  };
};
