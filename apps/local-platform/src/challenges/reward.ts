import { ChallengeApprovalState, ChallengeType } from '#domain/challenge/challenge-values.ts';
import { NotificationType } from '#domain/notification/notification-type.ts';
import { PointsHistoryType } from '#domain/points/points-history-type.ts';
import { clock } from '../clock.ts';
import {
  contentChanged,
  contentDeleted,
  contentReleased,
  contentStore,
  placementsOf,
} from '../content/content-store.ts';
import type { Placement } from '../content/placement.ts';
import { plainText } from '../content/plain-text.ts';
import { escapeHtml } from '../escape-html.ts';
import { notify } from '../notifications/notify.ts';
import { award, revoke } from '../points/ledger.ts';
import type { School } from '../school.ts';
import {
  type ChallengeData,
  challengeKind,
  pictureOf,
  responseKind,
  responsesTo,
} from './challenge.ts';

const KINDS = {
  photo: [PointsHistoryType.IMAGE_CHALLENGE_RESPONSE, NotificationType.BADGE_IMAGE_CHALLENGE],
  text: [PointsHistoryType.TEXT_CHALLENGE_RESPONSE, NotificationType.BADGE_TEXT_CHALLENGE],
} as const;

const sourceOf = ({ content }: Placement, personHash: string) =>
  `challenge:${content.hash}:${personHash}`;

/** Gives the person the points and the badge, unless they already have them. */
export function reward(school: School, challenge: Placement<ChallengeData>, personHash: string) {
  const { info, rewarded } = challenge.content.data;
  if (rewarded.has(personHash)) return;
  const time = clock.now();
  rewarded.set(personHash, time);
  const [type, notificationType] = KINDS[info.type === ChallengeType.IMAGE ? 'photo' : 'text'];
  const reason = plainText(info.title);
  const source = sourceOf(challenge, personHash);
  award(school, { personHash, type, points: info.pointValue, reason, source });
  const image = pictureOf(school, info.badge);
  if (!image) return;
  const badge = {
    notificationType,
    title: 'You earned a badge',
    body: escapeHtml(reason),
    image,
  };
  notify(school, [personHash], () => (rewarded.get(personHash) === time ? badge : undefined));
}

/**
 * Removes the points for a response that was approved and is now declined or deleted. The person
 * keeps them with another approved response, because the challenge may also be in other places.
 */
export function withdrawReward(
  school: School,
  challenge: Placement<ChallengeData>,
  personHash: string,
): void {
  const isStillEarned = placementsOf(school, challenge.content)
    .flatMap(one => responsesTo(school, one))
    .some(
      ({ state, content }) =>
        state === 'live' &&
        content.authorHash === personHash &&
        content.data.approved === ChallengeApprovalState.APPROVED,
    );
  if (isStillEarned) return;
  challenge.content.data.rewarded.delete(personHash);
  revoke(school, sourceOf(challenge, personHash));
}

/** Approves a response that nobody can approve any more, because its challenge no longer asks for it. */
function approveWaiting(school: School, response: Placement): void {
  const { content, owner } = response;
  if (!responseKind.is(content) || owner.type !== 'context') return;
  if (content.data.approved !== ChallengeApprovalState.PENDING) return;
  const challenge = contentStore(school).placements.get(owner.hash) as Placement<ChallengeData>;
  if (challenge.content.data.info.requiresApproval) return;
  content.data = { ...content.data, approved: ChallengeApprovalState.APPROVED };
  challenge.content.data.verdicts++;
  reward(school, challenge, content.authorHash);
}

contentChanged.on((school, content) => {
  if (!challengeKind.is(content)) return;
  const responses = placementsOf(school, content).flatMap(one => responsesTo(school, one));
  for (const one of responses) if (one.state === 'live') approveWaiting(school, one);
});

// A response that was blocked or deleted when its challenge changed.
contentReleased.on(approveWaiting);

/** Returns the challenge of an approved response. Undefined for other content. */
function challengeOfApproved(school: School, { content, owner }: Placement) {
  const isApproved =
    responseKind.is(content) && content.data.approved === ChallengeApprovalState.APPROVED;
  if (!isApproved || owner.type !== 'context') return undefined;
  return contentStore(school).placements.get(owner.hash) as Placement<ChallengeData>;
}

// Moderators may publish a blocked or deleted response later.
contentReleased.on((school, response) => {
  const challenge = challengeOfApproved(school, response);
  if (challenge) reward(school, challenge, response.content.authorHash);
});

contentDeleted.on((school, response) => {
  const challenge = challengeOfApproved(school, response);
  if (challenge) withdrawReward(school, challenge, response.content.authorHash);
});
