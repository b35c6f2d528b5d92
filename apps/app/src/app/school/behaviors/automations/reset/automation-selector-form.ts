/*
 * Defines the reset page of the people selector in two variants that differ in what happens after
 * success. Submitting sends the chosen people's hashes with the group ID from the selector's data.
 * One variant returns the result to the selector, the other shows the success dialog and closes
 * the selector itself.
 */
import { inject } from '@angular/core';
import type { PeopleSelectorForm } from '#app/shared/people-selector/people-selector-form.ts';
import { PeopleSelectorService } from '#app/shared/people-selector/people-selector-service.ts';
import { AutomationResetMessages as messages } from '../automation-messages.ts';
import type { AutomationSelectorData } from './automation-selector.ts';
import { AutomationService } from './automation-service.ts';

/** Sets the counters of the chosen people in an automation group to 0. */
const createForm =
  (closesSelector: boolean): PeopleSelectorForm<AutomationSelectorData> =>
  ({ data: { id } }) => {
    // Both services are injected while the form is created, since `inject` would fail inside
    // `submitFn`, which runs later and outside an injection context.
    const automations = inject(AutomationService);
    const selector = inject(PeopleSelectorService);
    return {
      pages: {
        reset: {
          text: { title: messages.RESET, submit: messages.RESET, failed: messages.ERROR },
          async submitFn(people) {
            const done = people.map(({ personHash }) => personHash);
            await automations.resetAutomationCounts(done, id);
            const success = {
              title: messages.SUCCESS_TITLE,
              subTitle: messages.SUCCESS(done.length),
              closeTimeout: 5000,
            };
            // If the reset rejects, neither path is reached and no success is shown. The closing
            // variant waits for the dialog call before it closes, and returns undefined because it
            // has already reported the success.
            if (!closesSelector) return { done, success };
            await selector.openDialog(success);
            await selector.close();
            return undefined;
          },
        },
      },
    };
  };

export const AutomationSelectorForm = createForm(false);
export const AutomationResetSelectorForm = createForm(true);
