export { mentionHtml } from './mention.ts';
/** @public */
export { MentionSearchService } from './mention-search-service.ts';
