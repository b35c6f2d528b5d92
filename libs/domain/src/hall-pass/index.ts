export {
  HallPassErrorLabel,
  HallPassErrorType,
  hallPassErrorLabel,
} from './hall-pass-error-type.ts';
export { TYPE_ICON_OPTIONS } from './type-icon-options.ts';
export {
  HallPassStatus,
  type PassStatusDetails,
  makePassStatusDetails,
} from './hall-pass-status.ts';
export { hallPassReportScope, HallPassReportColumn, passReturnTime } from './hall-pass-reports.ts';
