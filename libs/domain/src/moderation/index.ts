export { ModerationReason, moderationReasonText } from './moderation-reason.ts';
