/*
 * Runs the poll service against the local platform to check that a published poll can change its
 * type in both directions. Each round loads the poll and submits just the fields that differ from
 * the loaded draft.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { changedFields } from '#domain/equal/changed-fields.ts';
import { pollStyleLibrary } from '#local-platform/libraries/poll-style-library.ts';
import { pollAuthoring } from '#local-platform/polls/poll-authoring.ts';
import { contentSession } from '#app/community/testing/content-session.ts';
import { PollContentDraftService } from './poll-content-draft-service.ts';
import { PollType } from './poll-draft.ts';

it('corrects the type of a poll that was saved before', async () => {
  await contentSession('helen-marchetti', [pollAuthoring, pollStyleLibrary]);
  const polls = TestBed.inject(PollContentDraftService);
  const listPollChoices = ['Lake', 'Museum'].map(choiceText => ({ choiceId: 0, choiceText }));
  const list = { ...polls.createEmptyDraft(), question: 'Where?', pollStyleId: 1, listPollChoices };
  const emotive = { ...list, pollType: PollType.EMOTIVE };
  const { contentHash } = await polls.submitNew(emotive);
  // The poll is stored as emotive, so the list has to come first. In the other order, the first
  // round would change no type.
  for (const draft of [list, emotive]) {
    const saved = await polls.load(contentHash);
    await polls.submitUpdate(contentHash, changedFields(saved, draft), saved);
    expect((await polls.load(contentHash)).pollType).toBe(draft.pollType);
  }
});
