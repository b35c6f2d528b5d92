import type { ComposerTypes } from './composer-route.ts';

/** The types of content that the composer supports. Only the code for the open type is loaded. */
export const ComposerTypeTable: ComposerTypes = {
  post: async () => (await import('./post/post-content-draft-service.ts')).PostContentDraftService,
  announcement: async () =>
    (await import('./announcement/announcement-content-draft-service.ts'))
      .AnnouncementContentDraftService,
  event: async () =>
    (await import('./event/event-content-draft-service.ts')).EventContentDraftService,
  poll: async () => (await import('./poll/poll-content-draft-service.ts')).PollContentDraftService,
  video: async () =>
    (await import('./video/video-content-draft-service.ts')).VideoContentDraftService,
  sms_message: async () =>
    (await import('./sms/sms-message-content-draft-service.ts')).SmsMessageContentDraftService,
  fullGraphic: async () =>
    (await import('./graphic/full-graphic-content-draft-service.ts'))
      .FullGraphicContentDraftService,
};
