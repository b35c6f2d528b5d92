/*
 * Takes votes in polls and streams the polls of a person's feed. A vote reaches its poll through a
 * placement, must pass the checks on kind, closing time and choice, may earn points in the ledger,
 * and then goes into the poll's answers map. The reply is counted from that same map, so it
 * already includes the new vote. The list takes the feed's own source and narrows it to polls.
 */
import { Code, ConnectError } from '@connectrpc/connect';
import { PointsHistoryType } from '#domain/points/points-history-type.ts';
import { Permission } from '#domain/role/permission.ts';
import { Poll } from '#generated/services/poll';
import { PollAnswer } from '#generated/services/poll_answer';
import { callerOf } from '../caller.ts';
import { cardFacts } from '../content/card-facts.ts';
import { feedSource, liveContentList } from '../content/content-feed.ts';
import { noSuchContent, requireLive } from '../content/may-see.ts';
import { ownerGroupHashOf } from '../content/placement.ts';
import { plainText } from '../content/plain-text.ts';
import { platformService } from '../platform-service.ts';
import { allEntries, award } from '../points/ledger.ts';
import { actorOf } from '../roles/actor-of.ts';
import { type PollData, choicesOf, isClosed, pollKind, pollView, resultsFor } from './poll.ts';

export const pollAnswer = platformService(
  PollAnswer,
  { set: [Permission.CONTENT_POLL_ANSWER] },
  school => ({
    set({ pollContentContextHash, pollChoiceId }, context) {
      const actor = actorOf(school, callerOf(context));
      const placement = requireLive(actor, pollContentContextHash);
      const { content } = placement;
      // The hash may belong to a live placement of another kind of content, whose data has no poll
      // fields.
      if (!pollKind.is(content)) throw noSuchContent();
      const { info, answers } = content.data;
      if (isClosed(info)) throw new ConnectError('This poll is closed', Code.FailedPrecondition);
      if (!choicesOf(info).some(({ choiceId }) => choiceId === pollChoiceId)) {
        throw new ConnectError('This poll has no such choice', Code.InvalidArgument);
      }

      const personHash = actor.person.hash;
      // Built from the content and not the placement, so a poll shown in two groups gives its
      // points once.
      const source = `poll:${content.hash}`;
      // After their choice was removed, people answer again, but get no further points.
      const isAwarded = () =>
        allEntries(school).some(one => one.source === source && one.personHash === personHash);
      // Must run before the vote is stored, or everyone would count as having answered. The ledger
      // is searched only for people without a current answer.
      if (!answers.has(personHash) && !isAwarded()) {
        award(school, {
          personHash,
          type: PointsHistoryType.POLL_RESPONSE,
          points: info.points,
          reason: plainText(info.question),
          source,
        });
      }
      // Replaces an earlier vote: changing from choice 1 to 2 leaves the total as it was.
      answers.set(personHash, pollChoiceId);
      return resultsFor(actor, content.data, ownerGroupHashOf(placement));
    },
  }),
);

export const pollList = platformService(
  Poll,
  { streamPollsV2: 'signed in', streamPollsV2Control: 'signed in' },
  school => {
    const feed = feedSource(school);
    const { stream, control } = liveContentList(
      school,
      { ...feed, find: caller => feed.find(caller).filter(({ content }) => pollKind.is(content)) },
      (viewer, placement) =>
        pollView(placement.content.data as PollData, cardFacts(viewer, placement), viewer),
    );
    return { streamPollsV2: stream, streamPollsV2Control: control };
  },
);
