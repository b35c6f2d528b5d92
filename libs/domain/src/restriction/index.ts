export {
  type RestrictionRecord,
  restrictionFromProto,
  restrictionToProto,
  toRoleTypes,
} from './restriction-record.ts';
/** @public */
export {
  RESTRICTION_ERROR_MESSAGES,
  type RestrictionCode,
  type RestrictionErrorRecord,
  describeRestrictionError,
  restrictionErrorFromProto,
} from './restriction-error.ts';
