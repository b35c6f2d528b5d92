import { endOfDay } from 'date-fns/endOfDay';
import { EMOTIVE_ICONS } from '#domain/content/emotive-icons.ts';
import { fromDate } from '#domain/date/proto-date-converters.ts';
import { Permission } from '#domain/role/permission.ts';
import { type PollInfo, PollLayout } from '#generated/poll';
import { clock } from '../clock.ts';
import { type CardFacts, toTimestamp } from '../content/card-facts.ts';
import { contentKind } from '../content/content-kind.ts';
import { groups } from '../groups/groups.ts';
import { pollStyleOf } from '../libraries/poll-styles.ts';
import type { SchoolActor } from '../roles/actor-of.ts';

export interface PollData {
  readonly info: PollInfo;
  /** The ID of the choice that each person has selected, by their hash. */
  readonly answers: Map<string, number>;
  /** The highest ID of a removed choice. New choices get higher ones, or they would get its votes. */
  readonly lastRemovedId?: number;
}

const NOT_ANSWERED = -1;

export function choicesOf({ pollChoices }: PollInfo) {
  return pollChoices.case === 'listPollChoices'
    ? pollChoices.value.choice.map(({ choiceId, choiceText }) => ({
        choiceId,
        choice: { case: 'text', value: choiceText } as const,
      }))
    : EMOTIVE_ICONS.map((value, index) => ({
        choiceId: index,
        choice: { case: 'icon', value } as const,
      }));
}

/**
 * Replaces what the author wrote, and drops the answers to removed choices. These people can answer
 * again. Returns the same map if all answers stay.
 */
export function withInfo({ info: before, answers }: PollData, next: Omit<PollData, 'answers'>) {
  const isSameType = before.pollChoices.case === next.info.pollChoices.case;
  const ids = new Set(isSameType ? choicesOf(next.info).map(({ choiceId }) => choiceId) : []);
  const kept = [...answers].filter(([, id]) => ids.has(id));
  return { ...next, answers: kept.length === answers.size ? answers : new Map(kept) };
}

/** A poll is open until the end of its closing day. */
const closingTime = ({ closeDate }: PollInfo) => closeDate && endOfDay(fromDate(closeDate));

export function isClosed(info: PollInfo): boolean {
  const time = closingTime(info);
  return info.closed || (!!time && time <= clock.now());
}

function maySeeResults(viewer: SchoolActor, { info, answers }: PollData, groupHash: string) {
  const { school, person } = viewer;
  return (
    (info.showResults && (answers.has(person.hash) || isClosed(info))) ||
    viewer.has(Permission.SORLA_POLLS_MANAGE) ||
    groups(school).get(groupHash)?.ownerHash === person.hash
  );
}

/** Everybody gets the total. Only people who may see the results get the counts of the choices. */
export function resultsFor(viewer: SchoolActor, poll: PollData, groupHash: string) {
  const pollChoiceCount: Record<number, number> = {};
  if (maySeeResults(viewer, poll, groupHash)) {
    for (const id of poll.answers.values()) pollChoiceCount[id] = (pollChoiceCount[id] ?? 0) + 1;
  }
  return { totalCount: poll.answers.size, pollChoiceCount };
}

export function pollView(poll: PollData, facts: CardFacts, viewer: SchoolActor) {
  const { info, answers } = poll;
  const pollResults = resultsFor(viewer, poll, facts.ownerGroupHash);
  return {
    ...facts,
    question: info.question,
    choice: choicesOf(info).map(one => ({
      ...one,
      count: pollResults.pollChoiceCount[one.choiceId] ?? 0,
    })),
    totalChoiceCount: pollResults.totalCount,
    pollResults,
    showResults: info.showResults,
    closeTimestamp: toTimestamp(closingTime(info)),
    pollClosed: info.closed,
    pollBgImage: pollStyleOf(viewer.school, info.pollStyleId)?.pollStyleAsset ?? '',
    pollLayout:
      info.pollChoices.case === 'listPollChoices' ? PollLayout.PL_LIST : PollLayout.PL_GRID,
    points: info.points,
    hasResponded: answers.get(viewer.person.hash) ?? NOT_ANSWERED,
  };
}

export const pollKind = contentKind<PollData>({
  typeString: 'poll',
  text: ({ info }) =>
    [
      info.question,
      ...choicesOf(info).map(({ choice }) => (choice.case === 'text' ? choice.value : '')),
    ].join('\n'),
  copyForSorla: ({ answers: _, ...data }, own) =>
    own ? withInfo(own, data) : { ...data, answers: new Map() },
  shortView: (...given) => ({ case: 'shortPollCard', value: pollView(...given) }),
  longView: (...given) => ({ case: 'longPollCard', value: pollView(...given) }),
});
