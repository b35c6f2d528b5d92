export { type CardUpdate, CardUpdatesService } from './card-updates-service.ts';
export { CommentHandlerService } from './comment-handler-service.ts';
export { ContentBuilderService } from './content-builder-service.ts';
export { ContentDataCacheService } from './content-data-cache-service.ts';
export { ContentDeletionService } from './content-deletion-service.ts';
export { ContentEmailService, type EmailContentOptions } from './content-email-service.ts';
export {
  type CommentSuccess,
  ContentEvents,
  type ContextMenuRequest,
  type FileListUpdate,
} from './content-events.ts';
export {
  CONTENT_KINDS,
  CONTENT_MENU,
  type CardLoader,
  type ContentKind,
  type ContentMenuSource,
  type EditContext,
  type MentionSource,
  kindOfView,
} from './content-kind.ts';
export { type ContentFeedFilter, ContentFeedService } from './content-feed-service.ts';
export { ContentMetadataService } from './content-metadata-service.ts';
export { COMMENTS_FRAGMENT, ContentViewStateService } from './content-view-state-service.ts';
export { CurrentGroupContextService } from './current-group-context-service.ts';
export { injectContentList } from './inject-content-list.ts';
export { LikeService } from './like-service.ts';
export {
  ContentReportService,
  NO_CONTEXT_SEGMENT,
  type ReportTarget,
} from './moderation/content-report-service.ts';
export { numberize } from './numberize.ts';
export { onFeedsUpdate } from './on-feeds-update.ts';
export { signalsByHash } from './signals-by-hash.ts';
export { SorlaCommentingService } from './sorla-commenting-service.ts';
