/*
 * Connects polls to the shared authoring calls. It supplies how to check a poll, apply partial
 * changes, and save or update it, while `storedAuthoringCalls` does the rest. The main concern is
 * the choice IDs, since votes depend on them: an ID stays with its choice and isn't reused after
 * the choice is removed. For that, each poll remembers `lastRemovedId` next to its content.
 */
import { create } from '@bufbuild/protobuf';
import { Code, ConnectError } from '@connectrpc/connect';
import { isBlank } from '#domain/content/is-blank.ts';
import { PointsRights } from '#domain/points/points-rights.ts';
import {
  type DeltaPollInfo,
  type PollInfo,
  PollInfo_EmotivePollChoicesSchema,
} from '#generated/poll';
import { Poll } from '#generated/services/poll';
import { AUTHORING_ACCESS, storedAuthoringCalls } from '../content/authoring-calls.ts';
import { contentStore, save, update } from '../content/content-store.ts';
import type { Content } from '../content/placement.ts';
import { TEXT_LIMITS, requireLength } from '../content/written-text.ts';
import { pollStyleOf } from '../libraries/poll-styles.ts';
import { platformService } from '../platform-service.ts';
import { readDeltas } from '../read-deltas.ts';
import { type SchoolActor, requireRight } from '../roles/actor-of.ts';
import type { School } from '../school.ts';
import { type PollData, pollKind, withInfo } from './poll.ts';

const MOST_CHOICES = 10;
/**
 * Emotive choices carry no data of their own, so one constant value serves for all polls.
 */
const EMOTIVE = {
  case: 'emotivePollChoices',
  value: create(PollInfo_EmotivePollChoicesSchema),
} as const;

const choiceIds = ({ pollChoices }: PollInfo): number[] =>
  pollChoices.case === 'listPollChoices'
    ? pollChoices.value.choice.map(({ choiceId }) => choiceId)
    : [];

/** New choices get new IDs. Existing ones keep their IDs and therefore their votes. */
function withChoiceIds({ pollChoices, ...info }: PollInfo, before?: PollData): PollInfo {
  if (pollChoices.case !== 'listPollChoices') return { ...info, pollChoices };
  const known = before ? choiceIds(before.info) : [];
  // Counts on from the highest ID ever used. With choices 1 and 2 left and 3 removed earlier, the
  // next is 4. A new poll starts at 1.
  let lastId = Math.max(before?.lastRemovedId ?? 0, ...known);
  // An ID that the poll didn't have before is replaced, whatever the client sent.
  const choice = pollChoices.value.choice.map(one => ({
    ...one,
    choiceId: known.includes(one.choiceId) ? one.choiceId : ++lastId,
  }));
  return { ...info, pollChoices: { ...pollChoices, value: { ...pollChoices.value, choice } } };
}

/** Whether somebody has answered, also in another school that has the poll through a program. */
const isAnswered = (school: School, { hash }: Content): boolean =>
  school.region.schools.some(one => {
    // A shared poll has the same hash in each school, but each school keeps its own answers.
    const content = contentStore(one).contents.get(hash);
    return !!content && pollKind.is(content) && content.data.answers.size > 0;
  });

function edit(school: School, content: Content<PollData>, given: PollInfo): PollData {
  const { info: before, lastRemovedId = 0 } = content.data;
  // Only switching between kinds of choices is blocked. Texts and single choices can still change
  // after people have answered.
  if (given.pollChoices.case !== before.pollChoices.case && isAnswered(school, content)) {
    // The answers would lose their meaning.
    throw new ConnectError('People have already answered this poll', Code.FailedPrecondition);
  }
  const info = withChoiceIds(given, content.data);
  const removed = choiceIds(before).filter(id => !choiceIds(info).includes(id));
  // Removing choice 3 from 1, 2, 3 stores 3 here, so that a later choice becomes 4 and doesn't
  // inherit old votes. The maximum keeps an earlier, higher value.
  return withInfo(content.data, { info, lastRemovedId: Math.max(lastRemovedId, ...removed) });
}

function check(actor: SchoolActor, info: PollInfo, before?: PollInfo): PollInfo {
  const { pollChoices, pollStyleId, points, question } = info;
  // Undefined for an emotive poll, which then skips the rules on the number and texts of choices.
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
  // Only a change of the points needs the right. Someone without it can edit the question of a
  // poll worth 5 points, or create one worth 0.
  if (points !== (before?.points ?? 0))
    requireRight(PointsRights.ALLOCATE.some(one => actor.has(one)));
  return info;
}

/**
 * Later spreads win, so the choices set here replace whatever `readDeltas` returns for them.
 * Spreading `false` adds nothing, so the choices also stay as they are if none were sent.
 */
function change(info: PollInfo, changes: DeltaPollInfo): PollInfo {
  const { pollChoices } = changes;
  return {
    ...info,
    ...readDeltas(changes),
    ...(pollChoices.case === 'listPollChoices' && { pollChoices }),
    ...(pollChoices.case === 'emotivePollChoices' && { pollChoices: EMOTIVE }),
  };
}

export const pollAuthoring = platformService(Poll, AUTHORING_ACCESS, school =>
  storedAuthoringCalls(
    school,
    pollKind,
    { check, change },
    {
      infoOf: ({ data }) => data.info,
      // There is no earlier version, so all choices are numbered from 1.
      save: (author, info) =>
        save(school, pollKind, author, { info: withChoiceIds(info), answers: new Map() }),
      // The inner `update` is the imported function, not this property. `edit` runs first, so if
      // it throws, nothing is stored.
      update: (content, info) => update(school, content, edit(school, content, info)),
    },
  ),
);
