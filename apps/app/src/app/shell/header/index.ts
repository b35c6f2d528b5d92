export { CONVERSATION_FEED } from './conversation-feed.ts';
