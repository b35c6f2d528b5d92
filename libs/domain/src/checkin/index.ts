export {
  type CheckinReasonRecord,
  checkinReasonFromProto,
  checkinReasonToProto,
} from './checkin-reason-record.ts';
export {
  CheckinReasonType,
  CheckinReportColumn,
  CheckinRights,
  checkinTimeError,
} from './checkin-rules.ts';
