export {
  type CheckinReasonRecord,
  checkinReasonFromProto,
  checkinReasonToProto,
} from './checkin-reason-record.ts';
