import { ChallengeApprovalState, ChallengePrivacy } from '#domain/challenge/challenge-values.ts';
import { mayManageChallenge } from '#domain/challenge/challenge-rules.ts';
import { Permission } from '#domain/role/permission.ts';
import type { ChallengeInfo, ChallengeResponseInfo } from '#generated/challenge';
import type { DateTime } from '#generated/common';
import type { CardFacts } from '../content/card-facts.ts';
import { contentKind } from '../content/content-kind.ts';
import { contentStore } from '../content/content-store.ts';
import { isAuthor, managesAsAuthor, noSuchContent } from '../content/may-see.ts';
import type { Placement } from '../content/placement.ts';
import { imageInfoOf } from '../file-upload/image-info-of.ts';
import { bannerOf } from '../libraries/banners.ts';
import { publicPersonView } from '../people/person-view.ts';
import type { SchoolActor } from '../roles/actor-of.ts';
import type { School } from '../school.ts';

export interface ChallengeData {
  readonly info: ChallengeInfo;
  /** The time at which each person was invited, by their hash. */
  readonly invited: Map<string, Date>;
  /** The time at which each person has received the points and the badge, by their hash. */
  readonly rewarded: Map<string, Date>;
  /** Counts approvals and refusals, so that open lists send the card again. */
  verdicts: number;
}

const SUMMARY_LENGTH = 6;

export const newChallenge = (info: ChallengeInfo): ChallengeData => ({
  info,
  invited: new Map(),
  rewarded: new Map(),
  verdicts: 0,
});

export const mayManage = (actor: SchoolActor, { content }: Placement): boolean =>
  mayManageChallenge(actor, managesAsAuthor(actor, content));

/** Returns an uploaded picture or one from the library. */
export function pictureOf(
  school: School,
  picture: ChallengeInfo['banner'] | ChallengeInfo['badge'] | ChallengeResponseInfo['background'],
) {
  if (!picture.value || picture.case === 'backgroundColor') return undefined;
  return picture.case === 'bannerAsset' || picture.case === 'badgeAsset'
    ? imageInfoOf(school, picture.value)
    : bannerOf(school, picture.value)?.image;
}

/**
 * Returns the responses to a challenge. Each person has at most one, because answering again
 * deletes the previous one.
 */
export function responsesTo(
  school: School,
  challenge: Placement,
): Placement<ChallengeResponseInfo>[] {
  const { placements } = contentStore(school);
  return challenge.children
    .map(hash => placements.get(hash)!)
    .filter((one): one is Placement<ChallengeResponseInfo> => responseKind.is(one.content))
    .filter(({ state }) => state !== 'deleted');
}

/**
 * Returns the responses that a viewer may read, the newest first. Lists, summaries and counts
 * contain only these.
 */
export const visibleResponses = (viewer: SchoolActor, challenge: Placement) =>
  responsesTo(viewer.school, challenge)
    .filter(response => response.state === 'live' && mayRead(viewer, challenge, response))
    .reverse();

function mayRead(
  viewer: SchoolActor,
  challenge: Placement,
  { content }: Placement<ChallengeResponseInfo>,
): boolean {
  const { info } = challenge.content.data as ChallengeData;
  const isPublic = [info, content.data].every(
    ({ privacy }) => privacy !== ChallengePrivacy.PRIVATE,
  );
  return (
    (isPublic && content.data.approved === ChallengeApprovalState.APPROVED) ||
    isAuthor(viewer, content) ||
    mayManage(viewer, challenge)
  );
}

/** Whether the person has answered. After a declined or blocked response, they may answer again. */
export const hasAnswered = (school: School, challenge: Placement, personHash: string): boolean =>
  responsesTo(school, challenge).some(
    ({ content, state }) =>
      content.authorHash === personHash &&
      state === 'live' &&
      content.data.approved !== ChallengeApprovalState.DENIED,
  );

/**
 * Returns the invited people with their responses. Those who have left without a response don't
 * count, because nobody has to wait for it.
 */
export function invitationsTo(school: School, challenge: Placement) {
  const { invited } = challenge.content.data as ChallengeData;
  const responses = new Map(
    responsesTo(school, challenge).map(one => [one.content.authorHash, one] as const),
  );
  return [...invited].flatMap(([hash, time]) => {
    const person = school.people.get(hash);
    const response = responses.get(hash);
    return person && (response || !person.isArchived) ? { person, time, response } : [];
  });
}

/** Returns the number of invited people, and how many of them have responded. */
export function countInvitations(school: School, challenge: Placement) {
  const invitations = invitationsTo(school, challenge);
  return {
    invitePeopleCount: invitations.length,
    inviteResponseCount: invitations.filter(({ response }) => response).length,
  };
}

function challengeView({ info }: ChallengeData, facts: CardFacts, viewer: SchoolActor) {
  const { school, person } = viewer;
  const challenge = contentStore(school).placements.get(facts.contextHash)!;
  const responses = visibleResponses(viewer, challenge);
  const featuredImage = pictureOf(school, info.banner);
  const badgeImage = pictureOf(school, info.badge);
  const { title, body, type, privacy, color, commentsAllowed, allowedRoles } = info;
  return {
    ...facts,
    ...(featuredImage && { featuredImage }),
    ...(badgeImage && { badgeImage }),
    ...(info.dueDate && { dueDate: dayOf(info.dueDate) }),
    title,
    body,
    privacy,
    color,
    commentsAllowed,
    allowedRoles,
    challengeType: type,
    points: info.pointValue,
    requiresApproval: info.requiresApproval,
    hasResponded: hasAnswered(school, challenge, person.hash),
    respondedPeopleCount: responses.length,
    responsesSummary: responses.slice(0, SUMMARY_LENGTH).map(({ content, contextHash }) => {
      const author = school.people.get(content.authorHash);
      const image = responseImages(school, content.data).featuredImage;
      return {
        body: content.data.body,
        contentContextHash: contextHash,
        ...(author && { authorPersonView: publicPersonView(author) }),
        ...(image && { featuredImage: image }),
      };
    }),
    ...(mayManage(viewer, challenge) && countInvitations(school, challenge)),
  };
}

const dayOf = ({ year, month, day }: DateTime) => ({ year, month, day });

export function responseImages(school: School, { assetPath, background }: ChallengeResponseInfo) {
  const backgroundImage = pictureOf(school, background);
  return {
    ...(assetPath && { featuredImage: imageInfoOf(school, assetPath) }),
    ...(backgroundImage && { backgroundImage }),
  };
}

export const challengeKind = contentKind<ChallengeData>({
  typeString: 'challenge',
  text: ({ info }) => `${info.title}\n${info.body}`,
  pictures: ({ info: { banner, badge } }) => [
    ...(banner.case === 'bannerAsset' ? [banner.value] : []),
    ...(badge.case === 'badgeAsset' ? [badge.value] : []),
  ],
  managePermission: Permission.CONTENT_CHALLENGE_MANAGE,
  takesComments: ({ info }) => info.commentsAllowed,
  copyForSorla: ({ info }, own) => (own ? { ...own, info } : newChallenge(info)),
  shortView: (...given) => ({ case: 'shortChallengeCard', value: challengeView(...given) }),
  longView: (...given) => ({ case: 'longChallengeCard', value: challengeView(...given) }),
});

/** Throws for other content as if it didn't exist. */
export function asChallenge(placement: Placement | undefined): Placement<ChallengeData> {
  if (!placement || !challengeKind.is(placement.content)) throw noSuchContent();
  return placement as Placement<ChallengeData>;
}

const challengeOf = (school: School, { owner }: Placement): Placement | undefined =>
  owner.type === 'context' ? contentStore(school).placements.get(owner.hash) : undefined;

/** The place of a response is its challenge. */
export const responseKind = contentKind<ChallengeResponseInfo>({
  typeString: 'challenge_response',
  text: ({ body }) => body,
  pictures: ({ assetPath }) => (assetPath ? [assetPath] : []),
  isVisibleTo(viewer, response) {
    const challenge = challengeOf(viewer.school, response);
    return !!challenge && mayRead(viewer, challenge, response);
  },
  isReplaced(school, response) {
    const challenge = challengeOf(school, response);
    return (
      !!challenge &&
      responsesTo(school, challenge).some(
        one => one !== response && one.content.authorHash === response.content.authorHash,
      )
    );
  },
});
