/**
 * Holds the texts for deciding on responses. `STATES` is keyed by approval state, and `as const`
 * keeps the keys and texts exact.
 */
export const ChallengeDataMessages = {
  APPROVE: 'Approve',
  DECLINE: 'Decline',
  DECLINE_TITLE: 'Tell this person why you have not approved this response',
  DECLINE_PLACEHOLDER: 'Optional',
  REASON: 'Reason',
  APPROVE_FAILED: 'The response could not be approved',
  DECLINE_FAILED: 'The response could not be declined',
  STATES: { PENDING: 'Pending', APPROVED: 'Approved', DENIED: 'Declined' },
} as const;
