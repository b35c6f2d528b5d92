import { inject } from '@angular/core';
import type { DataOf } from '#app/shared/people-selector/people-selector-handle.ts';
import type { PeopleSelectorForm } from '#app/shared/people-selector/people-selector-form.ts';
import { RESTRICTION_ERROR_MESSAGES } from '#domain/restriction/restriction-error.ts';
import { SystemAlertCloseTimeout } from '#ui/alert-modal/system-alert-modal-data.ts';
import { PointsManagerService } from '../points-manager-service.ts';
import type { PointsSelector } from '../points-selectors.ts';
import {
  PointsManagerOverlayMessages as labels,
  PointsSelectorMessages as messages,
} from './points-manager-overlay-messages.ts';

/** Adds the same number of points to all chosen people, or removes it. */
export const PointsSelectorForm: PeopleSelectorForm<DataOf<typeof PointsSelector>> = ({
  data: { type, value, reason, category },
}) => {
  const points = inject(PointsManagerService);
  const isAdding = type === 'add';
  return {
    title: messages.TITLE(isAdding, value),
    pages: {
      redeem: {
        text: {
          title: labels.PEOPLE,
          submit: isAdding ? labels.ADD : labels.REMOVE,
          done: messages.DONE(isAdding),
        },
        dialog: { audioAlerts: true },
        refusalTexts: RESTRICTION_ERROR_MESSAGES,
        async submitFn(people) {
          const hashes = people.map(({ personHash }) => personHash);
          const gone = isAdding
            ? await points.addPointsToPeople(hashes, value, reason, category)
            : await points.removePointsFromPeople(hashes, value, reason);
          const done = hashes.filter(hash => !gone.includes(hash));
          const refused = gone.map(personHash => ({
            personHash,
            code: 'GONE',
            canOverride: false,
          }));
          const success = {
            title: messages.SUCCESS,
            subTitle: isAdding ? messages.ADDED : messages.REMOVED,
            closeTimeout: SystemAlertCloseTimeout.MEDIUM,
          };
          return { done, refused, success };
        },
      },
    },
  };
};
