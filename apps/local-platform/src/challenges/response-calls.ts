/*
 * Serves the calls that create a challenge response, decide on it and stream the responses to a
 * challenge. A new answer passes the checks on rights, due date and earlier answers before its
 * content is checked, saved and placed under the challenge. A decision changes the `approved`
 * state of the response and then gives or withdraws the reward. Both streams come from the same
 * list code and differ in who may read them and in the grade that is added for managers.
 */
import { create } from '@bufbuild/protobuf';
import { Code, ConnectError } from '@connectrpc/connect';
import {
  ChallengeApprovalState,
  ChallengePrivacy,
  ChallengeType,
  MAX_RESPONSE_LENGTH,
} from '#domain/challenge/challenge-values.ts';
import { isChallengeOpen, mayAnswerChallenge } from '#domain/challenge/challenge-rules.ts';
import { isBlank } from '#domain/content/is-blank.ts';
import { toDateTime } from '#domain/date/proto-date-converters.ts';
import { NotificationType } from '#domain/notification/notification-type.ts';
import { toEnumValue } from '#domain/type/enum-value.ts';
import { type ChallengeResponseInfo, ChallengeResponseInfoSchema } from '#generated/challenge';
import { ChallengeResponse } from '#generated/services/challenge_response';
import { callerOf } from '../caller.ts';
import { clock } from '../clock.ts';
import { commentPage } from '../comments/comment-page.ts';
import { cardFacts } from '../content/card-facts.ts';
import { contentStore, place, remove, save } from '../content/content-store.ts';
import { noSuchContent, requireLive, requireVisible } from '../content/may-see.ts';
import type { Placement } from '../content/placement.ts';
import { plainText } from '../content/plain-text.ts';
import { keepMentionsAndBreaks } from '../content/typed-html.ts';
import { textLength } from '../content/written-text.ts';
import { escapeHtml } from '../escape-html.ts';
import type { ListSource } from '../lists/list-source.ts';
import { liveViews } from '../lists/live-list.ts';
import { type NotificationContent, notify } from '../notifications/notify.ts';
import { platformService } from '../platform-service.ts';
import { type SchoolActor, actorOf, requireRight } from '../roles/actor-of.ts';
import type { School } from '../school.ts';
import {
  type ChallengeData,
  asChallenge,
  hasAnswered,
  mayManage,
  pictureOf,
  responseImages,
  responseKind,
  responsesTo,
  visibleResponses,
} from './challenge.ts';
import { reward, withdrawReward } from './reward.ts';

type Response = Placement<ChallengeResponseInfo>;

/**
 * Three or six hex digits after the `#`, in either case: `#fff` and `#43C2EC` match, `fff` and
 * `#ffff` don't.
 */
const COLOR = /^#(?:[\da-f]{3}|[\da-f]{6})$/i;

const refuse = (message: string) => new ConnectError(message, Code.InvalidArgument);

/**
 * Returns the response to store. Its type, and whether it needs approval, depend on the challenge.
 */
function check(
  school: School,
  { info }: ChallengeData,
  given: ChallengeResponseInfo,
): ChallengeResponseInfo {
  // Only these fields and the body are taken from the caller. A type or approval state sent along
  // is ignored, so nobody can approve their own answer this way.
  const { assetPath, background, privacy } = given;
  // The checks below measure the filtered body, which is also the one that is stored.
  const body = keepMentionsAndBreaks(given.body);
  if (isBlank(body)) throw refuse('The response is empty');
  if (textLength(body) > MAX_RESPONSE_LENGTH) throw refuse('The response is too long');
  if (info.type === ChallengeType.IMAGE && !assetPath) throw refuse('This challenge needs a photo');
  // A color must match the pattern, so an empty color is refused. For the other cases an empty
  // value means no background and passes, while a value that is set must lead to a picture.
  const isBackground =
    background.case === 'backgroundColor'
      ? COLOR.test(background.value)
      : !background.value || !!pictureOf(school, background);
  if (!isBackground) throw refuse('No such background');
  const response = create(ChallengeResponseInfoSchema, {
    body,
    assetPath,
    background,
    type: info.type,
    privacy: toEnumValue(ChallengePrivacy, privacy, ChallengePrivacy.PUBLIC),
    approved: info.requiresApproval
      ? ChallengeApprovalState.PENDING
      : ChallengeApprovalState.APPROVED,
  });
  // Throws if the path doesn't belong to an uploaded picture.
  responseImages(school, response);
  return response;
}

function responseCard(viewer: SchoolActor, challenge: Placement<ChallengeData>, one: Response) {
  const { body, type, privacy, background, approved } = one.content.data;
  return {
    ...cardFacts(viewer, one),
    ...responseImages(viewer.school, one.content.data),
    body,
    type,
    privacy,
    background,
    approved,
    ownerContextHash: challenge.contextHash,
    color: challenge.content.data.info.color,
    publishDate: toDateTime(one.publishAt),
    comment: commentPage(viewer, one),
  };
}

/** The list of responses to the challenge in the filter's `ownerContextHash`. */
function responseList<View>(
  school: School,
  toView: (viewer: SchoolActor, challenge: Placement<ChallengeData>, response: Response) => View,
  isAllowed: (viewer: SchoolActor, challenge: Placement) => boolean = () => true,
) {
  // The filter names the challenge, so `find` checks access to it before it returns a response.
  // The rules then narrow what `find` returned.
  const source: ListSource<Response> = {
    find(caller, filter) {
      const viewer = actorOf(school, caller);
      const wanted = filter?.keyValues['ownerContextHash']?.values;
      const challenge = asChallenge(
        requireVisible(viewer, wanted?.case === 'stringValue' ? wanted.value : ''),
      );
      // This comes after `requireVisible`, because `isAllowed` needs the challenge that was found.
      requireRight(isAllowed(viewer, challenge));
      return visibleResponses(viewer, challenge);
    },
    idOf: ({ contextHash }) => contextHash,
    rules: {
      // `find` has already used this key to pick the challenge, so the rule lets every response
      // through.
      ownerContextHash: () => true,
      contentType: () => true,
      approved: ({ content }, wanted) => content.data.approved === wanted,
    },
  };
  // The actor is built once for a reader, while the challenge is looked up again for each response
  // through its owner.
  return liveViews(school, source, reader => {
    const viewer = actorOf(school, reader);
    return response => {
      const owner = response.owner.type === 'context' ? response.owner.hash : '';
      return toView(viewer, asChallenge(contentStore(school).placements.get(owner)), response);
    };
  });
}

const access = {
  new: 'signed in',
  approveOrDeclineResponse: 'signed in',
  streamResponses: 'signed in',
  streamResponsesControl: 'signed in',
  streamResponsesAdmin: 'signed in',
  streamResponsesAdminControl: 'signed in',
} as const;

export const challengeResponseService = platformService(ChallengeResponse, access, school => {
  const cards = responseList(school, responseCard);
  // Same cards as above, plus the author's grade, or an empty text if the person isn't found.
  // `mayManage` keeps this list from people who can't manage the challenge.
  const rows = responseList(
    school,
    (viewer, challenge, response) => ({
      ...responseCard(viewer, challenge, response),
      grade: school.people.get(response.content.authorHash)?.grade ?? '',
    }),
    mayManage,
  );

  return {
    new(given, context) {
      const actor = actorOf(school, callerOf(context));
      const { hash } = actor.person;
      const challenge = asChallenge(requireLive(actor, given.ownerContextHash));
      const { info } = challenge.content.data;
      requireRight(mayAnswerChallenge(actor, info.allowedRoles));
      if (!isChallengeOpen(info.dueDate, clock.now())) {
        throw new ConnectError('This challenge is over', Code.FailedPrecondition);
      }
      if (hasAnswered(school, challenge, hash)) {
        throw new ConnectError('You have answered this challenge', Code.AlreadyExists);
      }
      // `check` must run before the loop below. It throws on bad input, and the earlier answer
      // would otherwise be gone without a new one in its place.
      const response = check(school, challenge.content.data, given);
      // The new answer replaces one that was declined or blocked.
      for (const one of responsesTo(school, challenge)) {
        if (one.content.authorHash === hash) remove(school, one, actor.person);
      }
      // Saved after the loop, which would otherwise meet the new answer too. The reward isn't
      // given here: `reward.ts` listens for released content and rewards a response that is
      // already approved.
      const content = save(school, responseKind, actor.person, response);
      const owner = { type: 'context', hash: challenge.contextHash } as const;
      const { placement, verdict } = place(school, content, owner);
      return {
        contentHash: content.hash,
        contentContextHash: placement.contextHash,
        ...verdict,
      };
    },

    approveOrDeclineResponse({ contextHash, approved, reasonDeclined }, context) {
      const response = requireLive(actorOf(school, callerOf(context)), contextHash);
      const { content, owner } = response;
      if (!responseKind.is(content) || owner.type !== 'context') throw noSuchContent();
      const challenge = asChallenge(contentStore(school).placements.get(owner.hash));
      // The right depends on the challenge, not on the response, so the owner has to be looked up
      // first.
      requireRight(mayManage(actorOf(school, callerOf(context)), challenge));
      if (approved !== 'APPROVED' && approved !== 'DENIED') throw refuse('No such decision');
      // Repeating a decision changes nothing: `verdicts` isn't counted up again and the author
      // gets no second notification.
      if (content.data.approved === approved) return {};

      // Stores a new object instead of changing the old one. The notification below compares
      // object identity to find out whether its decision is still the latest.
      content.data = { ...content.data, approved };
      challenge.content.data.verdicts++;
      if (approved === ChallengeApprovalState.APPROVED) {
        reward(school, challenge, content.authorHash);
        return {};
      }
      // The new state must be stored by now. `withdrawReward` keeps the points if it finds a live
      // approved response by this person, and this one would still count as such.
      withdrawReward(school, challenge, content.authorHash);
      const verdict = content.data;
      // A reason of nothing but spaces is trimmed to an empty text, and the title of the challenge
      // is used instead.
      const refusal: NotificationContent = {
        notificationType: NotificationType.CHALLENGE_RESPONSE_DENIED,
        title: 'Response not approved',
        body: escapeHtml(reasonDeclined.trim() || plainText(challenge.content.data.info.title)),
        action: {
          case: 'actionOpenChallengeResponse',
          value: { challengeContextHash: challenge.contextHash, responseContextHash: contextHash },
        },
      };
      // Returns undefined if a later decision has replaced the data by the time this callback
      // runs.
      notify(school, [content.authorHash], () => (content.data === verdict ? refusal : undefined));
      return {};
    },

    streamResponses: cards.stream,
    streamResponsesControl: cards.control,
    streamResponsesAdmin: rows.stream,
    streamResponsesAdminControl: rows.control,
  };
});
