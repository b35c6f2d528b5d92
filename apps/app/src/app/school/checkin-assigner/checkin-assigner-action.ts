/*
 * Describes the check-in action of the selection assigner: its heading, the screen with the note
 * and direction, and its two tabs. The action is a function because building the tabs calls
 * inject, which needs an injection context. In the reasons tab, loadItems turns reasons into
 * items, and handOver later combines the chosen item with the screen's payload into the title and
 * data for the people selector.
 */
import { inject } from '@angular/core';
import type {
  CheckinAssignPayload,
  CheckinSelector,
} from '#app/school/checkin/checkin-selector.ts';
import { CheckinService } from '#app/school/checkin/checkin-service.ts';
import { reasonColor } from '#app/school/checkin/reason-color.ts';
import type {
  AssignerItem,
  HandOver,
  SelectionAssignerAction,
  SelectionAssignerTab,
} from '#app/shared/selection-assigner/selection-assigner-action.ts';
import { CheckinAssignLabels as Labels } from './checkin-assign-labels.ts';
import { injectFlexActivityTab } from './inject-flex-activity-tab.ts';
import { SaCheckinComponent } from './sa-checkin-component.ts';

interface ReasonItem extends AssignerItem {
  /**
   * SaCheckinComponent looks for this property on the chosen item to decide whether to offer the
   * direction.
   */
  readonly allowCheckout: boolean;
  readonly enableStudentPhoto: boolean;
}

/**
 * This folder is separate from the check-in feature, because the flex time feature adds a tab to
 * the action.
 */
export const CheckinAssignerAction: SelectionAssignerAction<CheckinAssignPayload> = () => ({
  formTitle: Labels.MODAL_LABEL,
  formIcon: 'sl-checkin-menu',
  formHeaderBg: 'teal',
  screen: SaCheckinComponent,
  tabs: [injectReasonsTab(), injectFlexActivityTab()],
});

/**
 * The service is injected while the tab is built, since the callbacks below run later, outside the
 * injection context.
 */
function injectReasonsTab(): SelectionAssignerTab<CheckinAssignPayload, ReasonItem> {
  const checkins = inject(CheckinService);
  return {
    selector: 'checkin',
    title: Labels.CHECK_IN,
    icon: 'sl-checkin-menu',
    color: 'check-in',
    carouselTitle: Labels.CAROUSEL_TITLE,
    filterInfo: { filterEmptyHeading: Labels.EMPTY_HEADING, filterEmptyMsg: Labels.EMPTY_MESSAGE },
    // The argument asks for active reasons only, so deactivated ones don't appear in the carousel.
    loadItems: async () =>
      (await checkins.getReasons(true)).map(reason => {
        const { id, name, icon, allowCheckout, enableStudentPhoto } = reason;
        return { id, name, icon, color: reasonColor(reason), allowCheckout, enableStudentPhoto };
      }),
    // For a reason named Library, the payload type checkout gives the title "Library Check out";
    // any other type ends in "Check in". The data keep the payload's type and note and add just
    // the reason fields that the selector's handle declares.
    handOver: ({ id, name, enableStudentPhoto }, payload): HandOver<typeof CheckinSelector> => ({
      page: 'add',
      title: `${name} ${payload.type === 'checkout' ? Labels.CHECK_OUT : Labels.CHECK_IN}`,
      data: { ...payload, reason: { id, name, enableStudentPhoto } },
    }),
  };
}
