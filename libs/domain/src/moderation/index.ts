export { ModerationReason, moderationReasonText } from './moderation-reason.ts';
export { type IModerationResult, toIModerationResult } from './moderation-result.ts';
export {
  MODERATION_FILTER_TYPES,
  type ModerationFilterType,
  ModerationStatus,
} from './moderation-status.ts';
