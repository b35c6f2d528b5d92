export { type FailedModeration, toFailedModeration } from './failed-moderation.ts';
export { ModerationFailedService, REPORT_RELATED_STREAMS } from './moderation-failed-service.ts';
