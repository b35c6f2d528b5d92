export {
  type CheckinReasonRecord,
  checkinReasonFromProto,
  checkinReasonToProto,
} from './checkin-reason-record.ts';
export { CheckinReasonType, CheckinReportColumn, CheckinRights } from './checkin-rules.ts';
