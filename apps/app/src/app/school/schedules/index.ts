export { BellSchedulePermissionsService } from './bell-schedule-permissions-service.ts';
/** @public */
export { BellSchedulesService } from './bell-schedules-service.ts';
export { BsPeriodsService } from './bs-periods-service.ts';
export { getScheduleProfileRoute } from './get-schedule-route.ts';
export { getScheduleToolsRoute } from './get-schedule-route.ts';
export { StudentScheduleService } from './student-schedule-service.ts';
export { TermsService } from './terms-service.ts';
