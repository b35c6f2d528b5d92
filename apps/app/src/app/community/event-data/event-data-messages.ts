export const EventDataMessages = {
  ANSWER_FAILED: 'Oops! There was an error trying to do that! Please try again later',
  ANSWER_REFUSED: (reason: string) => `Oops! There was an error trying to do that! ${reason}`,
  CHECK_IN_FAILED: 'You could not check in to this event, please contact an admin',
} as const;
