import { inject } from '@angular/core';
import type { PeopleSelectorForm } from './people-selector-form.ts';
import { PeopleSelectorMessages } from './people-selector-messages.ts';
import { PeopleSelectorService } from './people-selector-service.ts';
import type { StandaloneData } from './standalone-selector.ts';

/** Returns the chosen people to the caller that opened the selector. */
export const StandaloneSelectorForm: PeopleSelectorForm<StandaloneData> = ({ data }) => {
  const selector = inject(PeopleSelectorService);
  const { SELECT } = PeopleSelectorMessages;
  return {
    pages: {
      select: {
        text: { title: SELECT, submit: data.config.submitLabel ?? SELECT },
        // A scan would submit that one person and drop the others.
        searchTools: ['file'],
        async submitFn(people) {
          data.onSelected?.(people);
          await selector.close();
          return undefined;
        },
      },
    },
  };
};
