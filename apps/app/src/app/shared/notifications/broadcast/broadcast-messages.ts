/**
 * Holds the fixed texts of the alert form and of the messages about its result, with `as const`
 * keeping each one a literal type.
 */
export const BroadcastMessages = {
  TITLE: 'Alert',
  INTRODUCTION: 'Please enter the message you would like to send to all members of ',
  UNNAMED_SORLA: 'this Sorla',
  HEADLINE: 'Alert headline',
  DETAILS: 'Alert details...',
  AS_EMAIL: 'Send as email as well?',
  SEND: 'Send',
  MAY_BE_SENT: 'This may have been sent',
  SENT: 'Alert Sent!',
  FAILED: 'The alert was not sent',
  REFUSED: 'You have insufficient permissions for this content',
} as const;
