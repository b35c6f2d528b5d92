export { trackPassStates } from './dashboard/track-pass-states.ts';
/** @public */
export {
  type CreatedHallPasses,
  HallPassCreateDialogService,
} from './create/hall-pass-create-dialog-service.ts';
/** @public */
export {
  type HallPassCreateResult,
  HallPassService,
  type HallPassValidationError,
} from './hall-pass-service.ts';
export { HALL_PASSES_CHANGED } from './hall-passes-changed.ts';
/** @public */
export { HpmRoutes } from './hpm-route-names.ts';
/** @public */
export {
  HALL_PASS_STATUS_COLOR,
  type HallPassDashboardItem,
  hpmCanApprove,
  mapHallPassToDashboardItem,
} from './pass-status.ts';
/** @public */
export { HallPassActionsService } from './requests/hall-pass-actions-service.ts';
export { createSwitchableRows } from './create-switchable-rows.ts';
export {
  type PassSchedule,
  requireStart,
  scheduledStart,
  suggestedStart,
} from './assign/pass-schedule.ts';
