/**
 * The texts of the feedback dialog and its service. The ADMIN entries are fragments that the
 * dialog joins into one sentence, so their leading spaces, the possessive endings and the full
 * stop that opens ADMIN_MESSAGE all matter. ADMIN + ADMIN_AVAILABLE + ADMIN_MESSAGE, for example,
 * gives "Your Sorla Administrator is available. Message them."
 */
export const FeedbackMessages = {
  TITLE: 'Feedback',
  ADMIN: 'Your Sorla Administrator',
  ADMIN_NAME: "'s name is ",
  ADMIN_NAMES: "s' names are ",
  AND: ' and ',
  ADMIN_AVAILABLE: ' is available',
  ADMIN_MESSAGE: '. Message them.',
  ADMIN_QUESTION: 'Have a question about accessing people within your Sorla?',
  TEAM: 'Message the Sorla team.',
  TEAM_QUESTION: 'See a bug or problem with the Sorla app?',
  INTRODUCTION:
    'We love to hear how we’re doing. If you are having an issue with the app functioning, or want to request a new feature, then let us know below!',
  PLACEHOLDER: 'How could we make Sorla better?',
  SEND: 'Send Feedback',
  SENT: 'Feedback Sent!',
  SEND_FAILED: 'Unable to send feedback at the moment, please try again later',
} as const;
