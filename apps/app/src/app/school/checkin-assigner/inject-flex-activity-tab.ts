/*
 * Builds the assigner tab that checks people in to today's flex activities. loadPeriods fetches
 * the day's periods and keeps the activity instances that the user may edit. Each item carries its
 * whole instance, so handOver can derive the selector's data without looking it up again. Unlike
 * the tab with reasons, this one names its own selector form and is restricted by a feature flag
 * and by permissions, of which one is enough.
 */
import { inject } from '@angular/core';
import type { CheckinAssignPayload } from '#app/school/checkin/checkin-selector.ts';
import { FlexActivityAssignService } from '#app/school/flex-time/flex-activity-assign-service.ts';
import { FlexActivitySelector } from '#app/school/flex-time/flex-activity-selector.ts';
import { FlexTimePeriodsService } from '#app/school/flex-time/flex-time-periods-service.ts';
import { FlexTimePermissionsService } from '#app/school/flex-time/flex-time-permissions-service.ts';
import type {
  AssignerItem,
  HandOver,
  SelectionAssignerTab,
} from '#app/shared/selection-assigner/selection-assigner-action.ts';
import { hasPeriodEnded } from '#domain/flex-time/flex-period.ts';
import { Permission } from '#domain/role/permission.ts';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import type { FlexTimeActivityInstance } from '#generated/flex_time';
import { getAppColor } from '#ui/color/get-app-color.ts';
import { FlexActivityTabLabels as Labels } from './checkin-assign-labels.ts';

interface ActivityItem extends AssignerItem {
  /**
   * Kept on the item for handOver, which needs more than the ID and name.
   */
  readonly instance: FlexTimeActivityInstance;
}

/** The tab with today's activities. Teachers can check people in to their own. */
export function injectFlexActivityTab(): SelectionAssignerTab<CheckinAssignPayload, ActivityItem> {
  // All three services are injected up front, because loadPeriods and handOver run after the
  // injection context is gone.
  const assign = inject(FlexActivityAssignService);
  const periods = inject(FlexTimePeriodsService);
  const permissions = inject(FlexTimePermissionsService);
  return {
    selector: 'flex-activity',
    form: FlexActivitySelector,
    title: Labels.TITLE,
    icon: 'sl-flextime-menu',
    color: 'flextime',
    carouselTitle: Labels.CAROUSEL_TITLE,
    filterInfo: {
      filterPlaceholder: Labels.PERIOD,
      filterEmptyHeading: Labels.EMPTY_HEADING,
      filterEmptyMsg: Labels.EMPTY_MESSAGE,
    },
    accessRestrictions: {
      featureFlag: { only: [ModuleToggleKey.FLEX_TIME_ENABLED] },
      permissions: {
        atLeastOne: [
          Permission.FLEX_TIME_MANAGE,
          Permission.FLEX_TIME_REGISTER_FOR_ACTIVITY,
          Permission.FLEXTIME_MANAGE_OWN_ACTIVITY,
        ],
      },
    },
    async loadPeriods() {
      // Taken anew at each load, so a tab that stays open past midnight gets the new day when it
      // loads again.
      const today = new Date();
      // The same date is passed as start and end, which limits the range to one day. The last
      // argument is true for everybody who isn't a flex time admin.
      const all = await periods.fetchAll(today, today, !permissions.isFlexTimeAdmin());
      // A period stays in the list even if the filter leaves it no activities; its value is then
      // an empty array. Whether it is over is worked out at load time and doesn't change while the
      // list is shown.
      return all.map(period => ({
        label: period.title,
        isOver: hasPeriodEnded(period),
        value: period.activityInstances
          .filter(instance => permissions.canEditActivityInstance(instance))
          .map(toItem),
      }));
    },
    // Takes only the note from the payload, because the direction has no meaning for this form,
    // and leaves the remove page out of the selector.
    handOver: ({ instance }, { note }): HandOver<typeof FlexActivitySelector> => {
      const { title, data } = assign.pageDataOf(instance);
      return {
        page: 'checkin',
        title: title || Labels.FALLBACK_TITLE,
        pagesBlacklist: ['remove'],
        data: { ...data, note },
      };
    },
  };
}

/**
 * An instance without an activity gets an empty name instead of failing. The function may stand
 * below its use, since it isn't called until periods are loaded.
 */
const toItem = (instance: FlexTimeActivityInstance): ActivityItem => ({
  id: instance.id,
  name: instance.activity?.name ?? '',
  icon: 'sl-flextime-menu-o',
  color: getAppColor('flextime'),
  instance,
});
