export { CHALLENGE_COLORS, challengeClrToHex, hexToChallengeClr } from './challenge-colors.ts';
export {
  ChallengeContentInfoService,
  type ChallengePicture,
  type ChallengeRecord,
} from './challenge-content-info-service.ts';
export { ChallengeDataMessages } from './challenge-data-messages.ts';
export { ChallengeInvitesService } from './challenge-invites-service.ts';
export {
  CHALLENGES_STREAM,
  ChallengeListsService,
  OWN_CHALLENGES_STREAM,
} from './challenge-lists-service.ts';
export {
  ADMIN_RESPONSES_STREAM,
  ChallengeResponsesService,
} from './challenge-responses-service.ts';
export { ChallengesRouteService } from './challenges-route-service.ts';
export { injectResponseStack } from './response-stack.ts';
