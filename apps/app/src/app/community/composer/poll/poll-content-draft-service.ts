/*
 * Converts poll drafts to the messages of the poll backend and back, and gives the composer the
 * form, the rules and the preview card of a poll. New polls are sent whole, updates as deltas of
 * the changed fields. The messages hold the choices in one field with two cases, while the draft
 * has a type and a separate list, so loading and saving both translate between them. `load` waits
 * for the background of the poll, because the rules, `complete` and `toCard` look it up
 * synchronously afterwards.
 */
import { Service, inject } from '@angular/core';
import { requiredError, schema, validate } from '@angular/forms/signals';
import { type Mergers, byId } from '#domain/equal/merge-changes.ts';
import { create } from '@bufbuild/protobuf';
import { endOfDay } from 'date-fns';
import { EMOTIVE_ICONS } from '#domain/content/emotive-icons.ts';
import { fromDate, toDate } from '#domain/date/proto-date-converters.ts';
import { LongPollCardViewSchema } from '#generated/content_view';
import {
  DeltaPollInfoSchema,
  DeltaPollInfo_EmotivePollChoicesDeltaSchema,
  type PollInfo,
  PollInfo_ListPollChoicesSchema,
  PollLayout,
} from '#generated/poll';
import { Poll } from '#generated/services/poll';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { toTypedDeltas } from '#wire/delta/to-typed-deltas.ts';
import { toAuthorView } from '#app/community/content/to-author-view.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { ComposerMessages } from '../composer-messages.ts';
import { ContentInfoDraft } from '../draft/content-info-draft.ts';
import { withSavedIds } from '../draft/with-saved-ids.ts';
import { PollControlComponent } from './poll-control-component.ts';
import {
  newPoll,
  type PollChoiceDraft,
  type PollDraft,
  PollType,
  pollSchema,
} from './poll-draft.ts';
import { PollStylesService } from './poll-styles-service.ts';
import { SlCreatePollComponent } from './sl-create-poll-component.ts';

const toList = (choices: readonly PollChoiceDraft[]) => ({
  case: 'listPollChoices' as const,
  value: create(PollInfo_ListPollChoicesSchema, { choice: [...choices] }),
});

/**
 * Emotive choices have no texts of their own, so an empty message is enough to select this case.
 */
const TO_EMOTIVE = {
  case: 'emotivePollChoices',
  value: create(DeltaPollInfo_EmotivePollChoicesDeltaSchema),
} as const;

/**
 * Any case other than a list is read as emotive and gives an empty `listPollChoices`. A missing
 * close date becomes null.
 */
function fromInfo(info: PollInfo): PollDraft {
  const { question, pollStyleId, points, showResults, closed, closeDate, pollChoices } = info;
  const isList = pollChoices.case === 'listPollChoices';
  return {
    question,
    pollStyleId,
    points,
    showResults,
    closed,
    closeOnDate: closeDate ? fromDate(closeDate).getTime() : null,
    pollType: isList ? PollType.LIST : PollType.EMOTIVE,
    listPollChoices: isList
      ? pollChoices.value.choice.map(({ choiceId, choiceText }) => ({ choiceId, choiceText }))
      : [],
  };
}

@Service()
export class PollContentDraftService extends ContentInfoDraft<PollDraft> {
  private readonly authInfo = inject(AuthInfoService);
  private readonly client = grpcClient(Poll);
  private readonly styles = inject(PollStylesService);
  readonly storagePrefix = 'PollContent';
  readonly overlayTitle = 'Create Poll';
  readonly form = SlCreatePollComponent;
  readonly schema = schema<PollDraft>(path => {
    pollSchema(path);
    // Id 0 stands for the first style, so it is valid only once the library has one. Any other id
    // passes here without a lookup.
    validate(path.pollStyleId, ({ value }) =>
      value() || this.styles.find(0)
        ? undefined
        : requiredError({ message: ComposerMessages.POLL_BACKGROUND_MISSING }),
    );
  });
  override readonly mergers: Mergers<PollDraft> = { listPollChoices: byId('choiceId') };
  override readonly previewControls = [
    { title: ComposerMessages.POLL_SETTINGS, component: PollControlComponent },
  ];

  createEmptyDraft(): PollDraft {
    return newPoll();
  }

  async load(contentHash: string): Promise<PollDraft> {
    const query = { case: 'contentHash', value: contentHash } as const;
    const info = await this.client.getInfo({ query });
    await this.styles.load(info.pollStyleId);
    return fromInfo(info);
  }

  submitNew({ pollType, listPollChoices, closeOnDate, ...fields }: PollDraft) {
    // An emotive draft may still hold list choices. They are left out here, and so is the close
    // date if it is null.
    const isList = pollType === PollType.LIST;
    return this.client.new({
      ...fields,
      pollChoices: isList ? toList(listPollChoices) : { case: 'emotivePollChoices', value: {} },
      ...(closeOnDate && { closeDate: toDate(new Date(closeOnDate)) }),
    });
  }

  submitUpdate(contentHash: string, changes: Partial<PollDraft>, saved: PollDraft) {
    const { pollType, listPollChoices, closeOnDate, ...fields } = changes;
    // Keeps undefined, for an unchanged date, apart from null, for a removed one. Only a real date
    // is converted.
    const closeDate = closeOnDate ? new Date(closeOnDate) : closeOnDate;
    // The draft of an emotive poll may still contain the choices of a list.
    const isList = (pollType ?? saved.pollType) === PollType.LIST;
    // A list is sent whole if its choices changed, and the emotive case only if the type changed.
    // Otherwise this is undefined, and the update leaves the choices out.
    const pollChoices = isList
      ? listPollChoices && toList(listPollChoices)
      : pollType && TO_EMOTIVE;
    return this.client.update({
      ...toTypedDeltas(DeltaPollInfoSchema, { ...fields, closeDate }),
      contentHash,
      ...(pollChoices && { pollChoices }),
    });
  }

  override replace(contentHash: string, draft: PollDraft, saved: PollDraft) {
    const listPollChoices = withSavedIds('choiceId', draft.listPollChoices, saved.listPollChoices);
    return super.replace(contentHash, { ...draft, listPollChoices }, saved);
  }

  /**
   * Replaces id 0 by the real id of the first style. If no style is found, no field is returned.
   */
  override complete({ pollStyleId }: PollDraft) {
    const style = this.styles.find(pollStyleId);
    return Promise.resolve(style ? { pollStyleId: style.pollStyleId } : {});
  }

  /**
   * Needs a signed-in person, whose view becomes the author of the card.
   */
  toCard(draft: PollDraft) {
    const isList = draft.pollType === PollType.LIST;
    const choices = isList
      ? draft.listPollChoices.map(one => ({ case: 'text', value: one.choiceText }) as const)
      : EMOTIVE_ICONS.map(value => ({ case: 'icon', value }) as const);
    // The card numbers its choices by position, because new choices all have id 0: two of them
    // become 1 and 2. The close time is the end of the chosen day, or 0 without a date.
    return create(LongPollCardViewSchema, {
      question: draft.question,
      choice: choices.map((choice, index) => ({ choice, choiceId: index + 1 })),
      pollLayout: isList ? PollLayout.PL_LIST : PollLayout.PL_GRID,
      pollBgImage: this.styles.find(draft.pollStyleId)?.pollStyleAsset ?? '',
      points: draft.points,
      showResults: draft.showResults,
      pollClosed: draft.closed,
      closeTimestamp: BigInt(draft.closeOnDate ? endOfDay(draft.closeOnDate).getTime() : 0),
      hasResponded: -1,
      authorPersonView: toAuthorView(this.authInfo.authPerson()!),
      timestamp: BigInt(Date.now()),
    });
  }
}
