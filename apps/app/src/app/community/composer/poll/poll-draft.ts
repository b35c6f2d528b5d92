import { type SchemaPathTree, applyEach, applyWhen, validate } from '@angular/forms/signals';
import type { ValueOf } from '#domain/type/value-of.ts';
import { requiredText } from '#ui/form/required-text.ts';
import { ComposerMessages } from '../composer-messages.ts';
import { HEADLINE_LIMIT, textLimit } from '../draft/text-limit.ts';

export const [FEWEST_CHOICES, MOST_CHOICES] = [2, 10];

export const PollType = { LIST: 'LIST', EMOTIVE: 'EMOTIVE' } as const;
export type PollType = ValueOf<typeof PollType>;

export interface PollChoiceDraft {
  /** Identifies the choice for its votes. Zero for a new choice. */
  readonly choiceId: number;
  readonly choiceText: string;
}

export interface PollDraft {
  /** HTML, with mentions. */
  readonly question: string;
  readonly pollType: PollType;
  readonly listPollChoices: readonly PollChoiceDraft[];
  /** Zero means the first style of the library. */
  readonly pollStyleId: number;
  readonly points: number;
  readonly showResults: boolean;
  /** The day on which the poll closes, in milliseconds since the epoch. */
  readonly closeOnDate: number | null;
  readonly closed: boolean;
}

/** Always returns a new object, because forms identify the elements of a list by their identity. */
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

/**
 * The rules for the texts of a poll. While the poll is emotive, its own choices are kept but not
 * validated.
 */
export function pollSchema(path: SchemaPathTree<PollDraft>): void {
  requiredText(path.question, { message: ComposerMessages.QUESTION_MISSING });
  textLimit(path.question, HEADLINE_LIMIT, ComposerMessages.QUESTION);
  applyWhen(
    path,
    ({ valueOf }) => valueOf(path.pollType) === PollType.LIST,
    list => {
      applyEach(list.listPollChoices, choice => {
        requiredText(choice.choiceText, { message: ComposerMessages.CHOICE_MISSING });
        textLimit(choice.choiceText, HEADLINE_LIMIT, ComposerMessages.CHOICE);
      });
      // The form itself keeps to the limits, but two people may exceed them together.
      validate(list.listPollChoices, ({ value }) => {
        const { length } = value();
        if (length >= FEWEST_CHOICES && length <= MOST_CHOICES) return undefined;
        const message = ComposerMessages.CHOICE_COUNT(FEWEST_CHOICES, MOST_CHOICES);
        return { kind: 'choiceCount', message };
      });
    },
  );
}
