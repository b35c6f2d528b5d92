/** `{value}` stands for the words that were found. */
export const ModerationFailedMessages = {
  HEADLINE: 'Uh oh. It looks like something you want to share might not be appropriate.',
  TEXT: '{value} is a potentially inappropriate word.',
  TEXT_MULTIPLE: '{value} are potentially inappropriate words.',
  IMAGE: 'Your image may contain inappropriate content.',
  IMAGE_TEXT: 'Text on your image was flagged as {value}.',
  DEFAULT: 'Content in your post was flagged as potentially inappropriate.',
  INAPPROPRIATE: 'inappropriate',

  AI_DESC_GENERAL: 'Sorla uses advanced AI to scan content but sometimes it makes a mistake.',
  AI_CAN_POST_ANYWAYS:
    'If you believe that this is a mistake, you can go ahead and publish this content.',
  AI_NO_POST:
    'If you believe that this is a mistake, you can contact your Sorla Manager to publish it for you.',
  DELETE: 'Delete this',
  PUBLISH: 'Publish this',
  EDIT: 'Edit this',

  CONFIRM_TITLE: 'Publish anyways',
  CONFIRM_BODY:
    'Are you sure you want to publish this content that has been marked as potentially inappropriate?',
  CONFIRM: 'Override',
  CANCEL: 'Cancel',
  PUBLISHED: 'Content Published!',
  SCHEDULED: 'Content Scheduled!',
  PUBLISH_FAILED: 'an error occurred, please try again.',
  OUTDATED:
    'This can no longer be published: something newer has replaced it, or its group was deleted.',
} as const;
