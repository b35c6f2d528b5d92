/** The messages button restarts this stream, so that an open conversation list reloads. */
export const CONVERSATION_FEED = 'ConversationPreviewFeed';
