import { Code, ConnectError } from '@connectrpc/connect';
import { isBlank } from '#domain/content/is-blank.ts';
import { PointsRights } from '#domain/points/points-rights.ts';
import type { DeltaPollInfo, PollInfo } from '#generated/poll';
import { Poll } from '#generated/services/poll';
import { AUTHORING_ACCESS, storedAuthoringCalls } from '../content/authoring-calls.ts';
import { save, update } from '../content/content-store.ts';
import { TEXT_LIMITS, requireLength } from '../content/written-text.ts';
import { pollStyleOf } from '../libraries/poll-styles.ts';
import { platformService } from '../platform-service.ts';
import { readDeltas } from '../read-deltas.ts';
import { type SchoolActor, requireRight } from '../roles/actor-of.ts';
import { pollKind } from './poll.ts';

const MOST_CHOICES = 10;

/** New choices get new IDs. Existing ones keep their IDs and therefore their votes. */
function withChoiceIds({ pollChoices, ...info }: PollInfo, before?: PollInfo): PollInfo {
  if (pollChoices.case !== 'listPollChoices') return { ...info, pollChoices };
  const known =
    before?.pollChoices.case === 'listPollChoices'
      ? before.pollChoices.value.choice.map(({ choiceId }) => choiceId)
      : [];
  let lastId = Math.max(0, ...known);
  const choice = pollChoices.value.choice.map(one => ({
    ...one,
    choiceId: known.includes(one.choiceId) ? one.choiceId : ++lastId,
  }));
  return { ...info, pollChoices: { ...pollChoices, value: { ...pollChoices.value, choice } } };
}

function check(actor: SchoolActor, info: PollInfo, before?: PollInfo): PollInfo {
  const { pollChoices, pollStyleId, points, question } = info;
  const choices = pollChoices.case === 'listPollChoices' ? pollChoices.value.choice : undefined;
  const texts = [question, ...(choices ?? []).map(({ choiceText }) => choiceText)];
  const isComplete =
    !texts.some(isBlank) &&
    (!choices || (choices.length >= 2 && choices.length <= MOST_CHOICES)) &&
    !!pollChoices.case &&
    !!pollStyleOf(actor.school, pollStyleId) &&
    points >= 0;
  if (!isComplete) throw new ConnectError('The poll is not complete', Code.InvalidArgument);
  for (const text of texts) requireLength(text, TEXT_LIMITS.headline);
  if (points !== (before?.points ?? 0))
    requireRight(PointsRights.ALLOCATE.some(one => actor.has(one)));
  return withChoiceIds(info, before);
}

function change(info: PollInfo, changes: DeltaPollInfo): PollInfo {
  const { case: kind, value } = changes.pollChoices;
  // A poll can't change between a list and an emotive one, because its answers would lose their
  // meaning.
  const isNewList = kind === 'listPollChoices' && info.pollChoices.case === kind;
  return {
    ...info,
    ...readDeltas(changes),
    ...(isNewList && { pollChoices: { case: kind, value } }),
  };
}

export const pollAuthoring = platformService(Poll, AUTHORING_ACCESS, school =>
  storedAuthoringCalls(
    school,
    pollKind,
    { check, change },
    {
      infoOf: ({ data }) => data.info,
      save: (author, info) => save(school, pollKind, author, { info, answers: new Map() }),
      update: (content, info) => update(school, content, { ...content.data, info }),
    },
  ),
);
