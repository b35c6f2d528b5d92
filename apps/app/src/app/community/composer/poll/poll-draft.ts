import { type SchemaPathTree, applyEach, applyWhen } from '@angular/forms/signals';
import type { ValueOf } from '#domain/type/value-of.ts';
import { requiredText } from '#ui/form/required-text.ts';
import { ComposerMessages } from '../composer-messages.ts';
import { HEADLINE_LIMIT, textLimit } from '../draft/text-limit.ts';

export const PollType = { LIST: 'LIST', EMOTIVE: 'EMOTIVE' } as const;
export type PollType = ValueOf<typeof PollType>;

export interface PollChoiceDraft {
  /** Zero for a new choice. Votes belong to this ID. */
  readonly choiceId: number;
  readonly choiceText: string;
}

export interface PollDraft {
  /** HTML, with mentions. */
  readonly question: string;
  readonly pollType: PollType;
  readonly listPollChoices: readonly PollChoiceDraft[];
  /** Zero for the first of the library. */
  readonly pollStyleId: number;
  readonly points: number;
  readonly showResults: boolean;
  /** The day on which the poll closes, in milliseconds since the epoch. */
  readonly closeOnDate: number | null;
  readonly closed: boolean;
}

/** Forms tell the elements of a list apart by their identity, so each call returns another object. */
export const newChoice = (): PollChoiceDraft => ({ choiceId: 0, choiceText: '' });

export const newPoll = (): PollDraft => ({
  question: '',
  pollType: PollType.LIST,
  listPollChoices: [newChoice(), newChoice()],
  pollStyleId: 0,
  points: 0,
  showResults: false,
  closeOnDate: null,
  closed: false,
});

/** The rules for the texts. The choices of a list are kept, and not checked, while the poll is emotive. */
export function pollSchema(path: SchemaPathTree<PollDraft>): void {
  requiredText(path.question, { message: ComposerMessages.QUESTION_MISSING });
  textLimit(path.question, HEADLINE_LIMIT);
  applyWhen(
    path,
    ({ valueOf }) => valueOf(path.pollType) === PollType.LIST,
    list =>
      applyEach(list.listPollChoices, choice => {
        requiredText(choice.choiceText, { message: ComposerMessages.CHOICE_MISSING });
        textLimit(choice.choiceText, HEADLINE_LIMIT);
      }),
  );
}
