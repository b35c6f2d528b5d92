export { ConversationNavigatorService } from './conversation-navigator-service.ts';
export { ConversationPeopleService } from './conversation-people-service.ts';
export type { Conversation } from './store/conversation.ts';
export { MessagingApiService } from './store/messaging-api-service.ts';
/** @public */
export { MessagingFacade } from './store/messaging-facade.ts';
export { injectConversationStarter } from './inject-conversation-starter.ts';
