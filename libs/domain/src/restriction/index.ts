export {
  type RestrictionRecord,
  restrictionFromProto,
  restrictionToProto,
  toRoleTypes,
} from './restriction-record.ts';
