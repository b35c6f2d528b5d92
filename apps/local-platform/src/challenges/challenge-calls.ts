/*
 * Handles the calls that create, change and read challenges and that invite people to them. Each
 * handler first turns the caller into an actor, whose rights then decide what happens. Creating
 * and updating share check, which builds a new ChallengeInfo from named fields, so other values
 * from the client, such as invitation counts, are not stored. The two calls about invited people
 * go through requireManaged before they read or change an invitation.
 */
import { create } from '@bufbuild/protobuf';
import { Code, ConnectError } from '@connectrpc/connect';
import {
  ChallengeColor,
  ChallengePrivacy,
  ChallengeType,
} from '#domain/challenge/challenge-values.ts';
import { isChallengeOpen } from '#domain/challenge/challenge-rules.ts';
import { isBlank } from '#domain/content/is-blank.ts';
import { toDateTime } from '#domain/date/proto-date-converters.ts';
import { PointsRights } from '#domain/points/points-rights.ts';
import { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import { isEnumValue, toEnumValue } from '#domain/type/enum-value.ts';
import { type ChallengeInfo, ChallengeInfoSchema } from '#generated/challenge';
import type { ContentInfoQuery } from '#generated/content_base';
import { Challenge } from '#generated/services/challenge';
import { callerOf } from '../caller.ts';
import { clock } from '../clock.ts';
import { findPlacement, requireAuthoring, requireEditable } from '../content/content-rights.ts';
import { save, update } from '../content/content-store.ts';
import { noSuchContent } from '../content/may-see.ts';
import type { Placement } from '../content/placement.ts';
import { personView } from '../people/person-view.ts';
import { platformService } from '../platform-service.ts';
import { checkAmount } from '../points/points-access.ts';
import { type SchoolActor, actorOf, requireRight } from '../roles/actor-of.ts';
import type { School } from '../school.ts';
import {
  type ChallengeData,
  asChallenge,
  challengeKind,
  countInvitations,
  invitationsTo,
  mayManage,
  newChallenge,
  pictureOf,
} from './challenge.ts';
import { invite } from './invite.ts';

const refuse = (message: string) => new ConnectError(message, Code.InvalidArgument);

/** Without a new picture, an uploaded one stays. One from the library has to be sent again. */
const keepUploaded = <Picture extends ChallengeInfo['banner'] | ChallengeInfo['badge']>(
  given: Picture,
  before: Picture | undefined,
): Picture => (!given.case && before?.case?.endsWith('Asset') ? before : given);

/** Throws for missing, unknown or forbidden values. */
function check(actor: SchoolActor, given: ChallengeInfo, before?: ChallengeInfo): ChallengeInfo {
  const { title, body, type, privacy, color, allowedRoles, pointValue } = given;
  if (isBlank(title)) throw refuse('A challenge needs a title');
  if (isBlank(body)) throw refuse('A challenge needs a description');
  if (!allowedRoles.every(role => isEnumValue(SorlaRoleType, role))) throw refuse('No such role');
  // An update skips this test, so a challenge whose due date has passed can still be edited.
  if (!before && !isChallengeOpen(given.dueDate, clock.now())) {
    throw refuse('The due date is over');
  }
  // The right is needed only for a change. Sending 25 back for a stored 25 passes without it, a
  // new challenge with 0 passes too, and going from 25 to 0 needs the right but no check of the
  // amount.
  if (pointValue !== (before?.pointValue ?? 0)) {
    requireRight(PointsRights.ALLOCATE.some(one => actor.has(one)));
    if (pointValue) checkAmount(pointValue);
  }
  // When the update names no banner, a stored "bannerAsset" is kept, while one chosen from the
  // library is dropped. The badge follows the same rule.
  const banner = keepUploaded(given.banner, before?.banner);
  const badge = keepUploaded(given.badge, before?.badge);
  for (const picture of [banner, badge]) {
    // A kept picture is looked up again like a new one. Having no picture at all is allowed.
    if (picture.value && !pictureOf(actor.school, picture)) throw refuse('No such picture');
  }
  // The result replaces the whole stored info, so an update without a due date removes the one
  // from before.
  return create(ChallengeInfoSchema, {
    title,
    body,
    allowedRoles,
    pointValue,
    banner,
    badge,
    ...(given.dueDate && { dueDate: given.dueDate }),
    type: toEnumValue(ChallengeType, type, ChallengeType.TEXT),
    privacy: toEnumValue(ChallengePrivacy, privacy, ChallengePrivacy.PUBLIC),
    color: toEnumValue(ChallengeColor, color, ChallengeColor.RED),
    commentsAllowed: given.commentsAllowed,
    requiresApproval: given.requiresApproval,
  });
}

/** Returns the placement in a query, for people who manage the challenge. */
function requireManaged(actor: SchoolActor, query: ContentInfoQuery['query']) {
  // The order decides the error: a challenge that the actor can't find fails as missing content,
  // and one that they see but don't manage fails for lack of the right.
  const placement = asChallenge(findPlacement(actor, query));
  requireRight(mayManage(actor, placement));
  return placement;
}

/**
 * An entry without responseDateTime is a person who hasn't responded yet.
 */
const invitationsOf = (school: School, challenge: Placement<ChallengeData>) =>
  invitationsTo(school, challenge).map(({ person, time, response }) => ({
    authorPersonView: { personInfo: personView(person), personEmail: person.email },
    inviteDateTime: toDateTime(time),
    ...(response && { responseDateTime: toDateTime(response.publishAt) }),
  }));

/**
 * Being signed in is enough here because the finer rights depend on the person and the challenge,
 * and the handlers check them.
 */
const access = {
  new: 'signed in',
  update: 'signed in',
  getInfo: 'signed in',
  getInvitedPeople: 'signed in',
  invitePeople: 'signed in',
} as const;

export const challengeService = platformService(Challenge, access, school => ({
  new(given, context) {
    const actor = actorOf(school, callerOf(context));
    requireAuthoring(actor, challengeKind);
    const data = newChallenge(check(actor, given));
    return { contentHash: save(school, challengeKind, actor.person, data).hash };
  },

  update(given, context) {
    const actor = actorOf(school, callerOf(context));
    const content = requireEditable(actor, given.contentHash, challengeKind);
    // The spread carries over the invited and rewarded maps and the verdicts. Starting them afresh
    // would forget who was already invited and rewarded.
    return update(school, content, {
      ...content.data,
      info: check(actor, given, content.data.info),
    });
  },

  /** Everybody who can see a challenge reads it here before answering. */
  getInfo({ query }, context) {
    const actor = actorOf(school, callerOf(context));
    const placement = findPlacement(actor, query);
    // Without a placement to read through, the content is available only to somebody who may edit
    // it.
    const content = placement?.content ?? requireEditable(actor, query, challengeKind);
    if (!challengeKind.is(content)) throw noSuchContent();
    // The invitation counts are added for managers alone. For others the fields are left out,
    // which a client reads as 0.
    return {
      ...content.data.info,
      contentHash: content.hash,
      contextHash: placement?.contextHash ?? '',
      ...(placement && mayManage(actor, placement) && countInvitations(school, placement)),
    };
  },

  getInvitedPeople({ query }, context) {
    const actor = actorOf(school, callerOf(context));
    return { person: invitationsOf(school, requireManaged(actor, query)) };
  },

  invitePeople({ contentContextHash, invitedPersonHash }, context) {
    const actor = actorOf(school, callerOf(context));
    const challenge = requireManaged(actor, {
      case: 'contentContextHash',
      value: contentContextHash,
    });
    // The answer names the people who were not invited, such as those outside the group of the
    // challenge.
    return { uninvitedPersonHash: invite(actor, challenge, invitedPersonHash) };
  },
}));
