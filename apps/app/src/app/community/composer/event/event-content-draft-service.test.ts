/*
 * Checks that the days of an event keep their IDs when two people edit it from the same starting
 * point, and when a new event is published again. Each case publishes an event, keeps the days as
 * its form first loaded them, and runs its actions against that snapshot. The outcome is read back
 * as a string of IDs and dates, so that a day under a wrong ID fails the test as much as a wrong
 * date does.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { changedFields } from '#domain/equal/changed-fields.ts';
import { mergeChanges } from '#domain/equal/merge-changes.ts';
import { ContentCleanup } from '#generated/services/content_cleanup';
import { SorlaContent } from '#generated/services/sorla_content';
import { eventAuthoring } from '#local-platform/events/event-authoring.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { contentSession } from '#app/community/testing/content-session.ts';
import { EventContentDraftService } from './event-content-draft-service.ts';
import { type EventDay, NEW_DAY } from './event-day.ts';

/**
 * Months count from zero, so 4 is May.
 */
const on = (date: number) => ({
  start: new Date(2030, 4, date, 9),
  end: new Date(2030, 4, date, 10),
});
const newDay = (date: number): EventDay => ({ ...NEW_DAY, ...on(date) });

/** A published event on these days of May, and what its form showed when it was opened. */
async function workshop(dates: readonly number[]) {
  await contentSession('helen-marchetti', [eventAuthoring]);
  const events = TestBed.inject(EventContentDraftService);
  // The clients are created outside a class, so they are given an injection context here.
  const [placer, cleanup] = TestBed.runInInjectionContext(() => [
    grpcClient(SorlaContent),
    grpcClient(ContentCleanup),
  ]);
  const draft = { ...events.createEmptyDraft(), title: 'Workshop', days: dates.map(newDay) };
  const { contentHash } = await events.submitNew(draft);
  const { contentContextHash } = await placer.addContent({ contentHash });
  const load = () => events.load(contentHash);
  // Taken once and not refreshed. Saves by both colleagues start from it, which makes the second
  // one outdated.
  const opened = await load();
  return {
    opened: opened.days,
    /** Saves a form that was opened at the beginning. */
    async save(days: readonly EventDay[]) {
      // Merges as the composer does: what differs between the opened and the wanted days is
      // applied to what is stored now, and only the fields that then differ are sent.
      const saved = await load();
      const wanted = mergeChanges(saved, opened, { ...opened, days }, events.mergers);
      await events.submitUpdate(contentHash, changedFields(saved, wanted), saved);
    },
    /** Publishes a draft for new content again. */
    replace: async (days: readonly EventDay[]) =>
      events.replace(contentHash, { ...draft, days }, await load()),
    // The number after the context hash selects the day. The first day is 0 here, although its
    // loaded ID is -1.
    delete: (id: number) =>
      cleanup.delete({
        query: { case: 'contentContextHash', value: `${contentContextHash}-${id}` },
      }),
    /** The ID and the date of each day. People and reminders belong to the ID. */
    days: async () =>
      (await load()).days
        .map(({ contentId, start }) => `${contentId}: ${start!.getDate()}`)
        .join(', '),
  };
}

type Act = (one: Awaited<ReturnType<typeof workshop>>) => Promise<unknown>;
const add = (date: number): Act => {
  return one => one.save([...one.opened, newDay(date)]);
};
/**
 * The index is a position in the opened days, not an ID. The copied day keeps its ID, so the save
 * counts as a change of that day.
 */
const move = (index: number, date: number): Act => {
  return one => one.save(one.opened.with(index, { ...one.opened[index]!, ...on(date) }));
};
const remove = (id: number): Act => {
  return one => one.delete(id);
};

// In the first row, a colleague moves day 2 to the 8th, and a form that still shows days 1 and 2
// adds the 3rd. Day 8 keeps ID 1 and the new day gets 2. A day that was deleted by one and moved
// by the other comes back under a new ID, as 3 in the row with the deleted moved day.
it.each<[string, number[], Act, Act, string]>([
  ['moved a day', [1, 2], move(1, 8), add(3), '-1: 1, 1: 8, 2: 3'],
  ['moved the first day', [1, 2], move(0, 8), add(3), '-1: 8, 1: 2, 2: 3'],
  ['moved the same day', [1, 2], move(1, 8), move(1, 9), '-1: 1, 1: 9'],
  ['added the first further day', [1], add(2), add(3), '-1: 1, 1: 2, 2: 3'],
  ['added the same day', [1], add(2), add(2), '-1: 1, 1: 2'],
  ['deleted a day', [1, 2, 3], remove(1), move(2, 8), '-1: 1, 2: 8'],
  ['deleted the first day', [1, 2], remove(0), move(1, 8), '1: 8'],
  ['deleted the moved day', [1, 2, 3], remove(1), move(1, 8), '-1: 1, 3: 8, 2: 3'],
  ['deleted the moved first day', [1, 2], remove(0), move(0, 8), '2: 8, 1: 2'],
])('keeps the days as they are after a colleague has %s', async (_, dates, first, then, days) => {
  const event = await workshop(dates);
  await first(event);
  await then(event);
  expect(await event.days()).toBe(days);
  // The answer may have been lost, so that the author tries again.
  await then(event);
  expect(await event.days()).toBe(days);
});

// IDs follow the position here. When days 1, 2 and 3 become 1 and 3, the 3rd takes over ID 1 from
// the 2nd.
it.each([
  ['a day is added', [1, 2], [1, 2, 3], '-1: 1, 1: 2, 2: 3'],
  ['a day is removed', [1, 2, 3], [1, 3], '-1: 1, 1: 3'],
  ['only one day is left', [1, 2], [1], 'needs a new event'],
])('replaces an event of an earlier attempt when %s', async (_, dates, wanted, days) => {
  const event = await workshop(dates);
  const isReplaced = await event.replace(wanted.map(newDay));
  expect(isReplaced ? await event.days() : 'needs a new event').toBe(days);
});
