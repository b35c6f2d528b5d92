export { isChallengeOpen, mayAnswerChallenge, mayManageChallenge } from './challenge-rules.ts';
export {
  ChallengeApprovalState,
  ChallengeColor,
  ChallengePrivacy,
  ChallengeType,
  MAX_RESPONSE_LENGTH,
} from './challenge-values.ts';
