export { teacherOptions } from './cards/teacher-options.ts';
export { FlexActivityAssignService } from './shared/flex-activity-assign-service.ts';
export { FlexActivityOptionsService } from './shared/flex-activity-options-service.ts';
export { FlexActivitySelector } from './shared/flex-activity-selector.ts';
export { FlexTimeActionsService } from './shared/flex-time-actions-service.ts';
export { FlexTimeActivitiesService } from './shared/flex-time-activities-service.ts';
export { FlexTimeActivityInstanceService } from './shared/flex-time-activity-instance-service.ts';
export { FlexTimePeriodsService } from './shared/flex-time-periods-service.ts';
export { FlexTimePermissionsService } from './shared/flex-time-permissions-service.ts';
export {
  FLEX_REGISTRATIONS_CHANGED,
  FlexTimeRegistrationService,
  type RegisteredPerson,
} from './shared/flex-time-registration-service.ts';
export type { ScheduledPeriod } from './student/scheduled-period.ts';
