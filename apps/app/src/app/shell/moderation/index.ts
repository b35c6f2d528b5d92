export type { FailedModeration } from './failed-moderation.ts';
export { ModerationFailedService } from './moderation-failed-service.ts';
