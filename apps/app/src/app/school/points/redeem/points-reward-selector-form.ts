import { inject } from '@angular/core';
import type { DataOf } from '#app/shared/people-selector/people-selector-handle.ts';
import type { PeopleSelectorForm } from '#app/shared/people-selector/people-selector-form.ts';
import type { PointsRewardSelector } from '../points-selectors.ts';
import { RedeemMessages } from './redeem-messages.ts';
import { RedeemPointsModalService } from '../redeem-points-modal-service.ts';

/** Selects the person whose points are redeemed, and opens their cart. */
export const PointsRewardSelectorForm: PeopleSelectorForm<DataOf<typeof PointsRewardSelector>> = ({
  data: { id },
}) => {
  const modal = inject(RedeemPointsModalService);
  return {
    title: RedeemMessages.MODAL_TITLE,
    pages: {
      redeem: {
        text: { title: RedeemMessages.BUTTON_SELECT_PERSON, submit: RedeemMessages.BUTTON_REDEEM },
        maxSelection: 1,
        searchTools: ['camera', 'barcode'],
        asksUser: true,
        // The cart has already shown the success, so the selector only clears its selection.
        submitFn: async ([person]) =>
          (await modal.openModal(person!, id ? [id] : [])) ? { done: [] } : undefined,
      },
    },
  };
};
