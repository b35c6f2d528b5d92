/*
 * Connects the people selector to the creation of hall passes for staff. The data comes from the
 * assigner's details screen, and the people are chosen in the selector. On submit, passes that
 * start without approval lead to a success message, while requests close the selector.
 */
import { DestroyRef, inject } from '@angular/core';
import type { DataOf } from '#app/shared/people-selector/people-selector-handle.ts';
import type { PeopleSelectorForm } from '#app/shared/people-selector/people-selector-form.ts';
import { PeopleSelectorService } from '#app/shared/people-selector/people-selector-service.ts';
import { HallPassAssignLabels as Labels } from './hall-pass-assign-labels.ts';
import type { HallPassSelector } from './hall-pass-selector.ts';
import { injectAssignPasses } from './inject-assign-passes.ts';

/** Creates passes for the chosen people. Refusals have their own dialogs, so none are returned. */
export const HallPassSelectorForm: PeopleSelectorForm<DataOf<typeof HallPassSelector>> = ({
  data,
}) => {
  const assign = injectAssignPasses('staff');
  const lifetime = inject(DestroyRef);
  const selector = inject(PeopleSelectorService);
  return {
    title: data.typeName,
    pages: {
      assign: {
        text: {
          title: Labels.MODAL_LABEL,
          submit: Labels.START_LABEL,
          failed: Labels.CREATE_ERROR,
        },
        dialog: { audioAlerts: false },
        asksUser: true,
        async submitFn(people) {
          const { done, wasRequest } = await assign(
            data,
            people.map(({ personHash }) => personHash),
          );
          // The dialog for the requests has already been shown at this point, so the selector
          // closes without a success message.
          if (wasRequest && !lifetime.destroyed) await selector.close();
          if (wasRequest || !done.length) return undefined;
          // One person is shown by name, several by count. If three people are chosen and two
          // passes are created, the message counts 2.
          const isOne = people.length === 1;
          return {
            done,
            success: {
              title: isOne ? people[0]!.displayName : undefined,
              subTitle: Labels.CREATED,
              message: data.typeName,
              extendedMessage: isOne ? undefined : Labels.CREATED_COUNT(done.length),
            },
          };
        },
      },
    },
  };
};
