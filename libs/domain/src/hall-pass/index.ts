export {
  HallPassErrorLabel,
  HallPassErrorType,
  hallPassErrorLabel,
} from './hall-pass-error-type.ts';
export { TYPE_ICON_OPTIONS } from './type-icon-options.ts';
export {
  GRANTED_PASS_STATUSES,
  HallPassStatus,
  type PassStatusDetails,
  makePassStatusDetails,
} from './hall-pass-status.ts';
export { hallPassReportScope, HallPassReportColumn, passReturnTime } from './hall-pass-reports.ts';
export { countdown, formatCountdown, isPassRunning, passStatusOf } from './hall-pass-status.ts';
export { type HallPassNotice, hallPassUtils } from './hall-pass-notice.ts';
export {
  BLACKOUT_DAYS,
  getBlockDays,
  passEndingRules,
  requestTimeoutSeconds,
  selfGrantedDuration,
} from './hall-pass-rules.ts';
